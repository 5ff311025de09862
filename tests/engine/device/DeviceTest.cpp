/*
 * Checks the calls between the engine and the host application, and what the device tells about
 * itself. A recorder stands in for the host: it keeps each call with its arguments and answers
 * from a table filled by the test. Calls from the host take the other way and wait until the
 * engine's next step.
 */
#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "engine/device/HostActivity.h"
#include "engine/files/TestFolder.h"

namespace engine {
namespace {

class DeviceTest : public testing::Test {
protected:
    // Members are complete before this body runs, so the recorder exists here even though it is
    // declared last.
    DeviceTest() { HostActivity::Get().SetHost(host_); }

    const TestFolder folder_;
    Engine engine_{{.draw = false}};
    const std::shared_ptr<HostActivity::Recorder> host_ = std::make_shared<HostActivity::Recorder>();
};

TEST_F(DeviceTest, TheHostIsCalledByNameWithTypedArguments) {
    host_->answers["getSdkInfo"] = "300";
    EXPECT_EQ(HostActivity::Get().Call("getSdkInfo"), "300");
    // A method without an entry in the answers gives an empty text.
    EXPECT_EQ(HostActivity::Get().Call("doPay", "sku", std::string("1,2"), 0.99f, "a name"), "");
    ASSERT_EQ(host_->calls.size(), 2u);
    EXPECT_EQ(host_->calls[1].method, "doPay");
    // Arguments keep their types: a literal and a std::string are both text, and 0.99f stays a
    // float.
    const std::vector<HostActivity::Argument> expected{"sku", "1,2", 0.99f, "a name"};
    EXPECT_EQ(host_->calls[1].arguments, expected);
}

TEST_F(DeviceTest, TheHostCallsBackOnTheMainThread) {
    const log::Capture lines;
    std::string heard;
    HostActivity::Get().On("OnLogon").Add([&](const std::string& text) { heard = text; });
    std::thread([] {
        HostActivity::CallBack("OnLogon", "{\"accessToken\":\"secret\"}");
        HostActivity::CallBack("OnNothing", "secret");
    }).join();
    // The other thread has ended, yet nothing is heard before Step delivers it on this thread.
    EXPECT_EQ(heard, "");
    engine_.Step(0.1);
    EXPECT_EQ(heard, "{\"accessToken\":\"secret\"}");
    // The warning names the method but leaves out its text, which could hold a secret.
    EXPECT_EQ(lines.Text(), "warning: the host calls OnNothing, which nobody listens to\n");
}

TEST_F(DeviceTest, BrightnessIsTheHosts) {
    // Without an answer from the host, full brightness is assumed.
    EXPECT_EQ(Device::Get().SystemBrightness(), 255);
    host_->answers["getBrightness"] = "80";
    EXPECT_EQ(Device::Get().SystemBrightness(), 80);
    Device::Get().SetBrightness(51);
    // The host takes a fraction: 51 of 255 is 0.2. The -1 below is passed on unscaled.
    EXPECT_EQ(host_->calls.back().arguments, std::vector<HostActivity::Argument>{0.2f});
    Device::Get().SetBrightness(-1);
    EXPECT_EQ(host_->calls.back().arguments, std::vector<HostActivity::Argument>{-1.f});
}

TEST_F(DeviceTest, FactsOfTheDevice) {
    const auto id = Device::Get().Id();
    EXPECT_EQ(id.size(), 32u);
    Device again;
    EXPECT_EQ(again.Id(), id);
    EXPECT_FALSE(again.Model().empty());
    EXPECT_FALSE(again.Version().empty());
    // Also holds on a machine without addresses, where the list is empty and the loop is skipped.
    EXPECT_TRUE(std::ranges::is_sorted(again.HardwareAddresses()));
    for (const auto& address : again.HardwareAddresses()) EXPECT_GE(address.size(), 12u);

    again.SetClipboard("水 12");
    EXPECT_EQ(again.Clipboard(), "水 12");
    again.SetNetworkKind(Network::Carrier);
    EXPECT_EQ(again.NetworkKind(), Network::Carrier);
    again.SetScreenSleep(true);
    EXPECT_TRUE(again.ScreenSleep());
}

} // namespace
} // namespace engine
