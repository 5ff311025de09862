#pragma once
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

/// Behaviour trees: decisions written down in XML. Each node succeeds or fails:
///
///     <call name="CheckTurn" args="3,0"/>   an operation of the agent; fails when it answers false or 0
///     <compare less="3">...</compare>       its one node must answer with a value that passes all that stands there of
///                                           is, not, less, more, least, most; an enumeration has names for its values
///     <not>...</not>                        its one node, turned round
///     <sequence>...</sequence>              its nodes in order, up to the first that fails
///     <selector>...</selector>              its nodes in order, up to the first that succeeds
///     <if-else>...</if-else>                a condition, the node for when it succeeds, and one for when it fails;
///                                           without that one it succeeds then
///
/// They run on a BehaviorAgent.
namespace engine {

/// What an agent lets its trees call.
struct BehaviorOperation {
    size_t arguments = 0;
    std::function<int(const std::vector<int>& arguments)> call;
    /// The values of an answer that is an enumeration.
    std::map<std::string, int, std::less<>> names;
};
using BehaviorOperations = std::map<std::string, BehaviorOperation, std::less<>>;

/// A node that is ready to run. It failed when the answer is 0.
using BehaviorStep = std::function<int()>;

/// The root of a tree. What is wrong in the XML throws, with its line.
BehaviorStep ReadBehaviorTree(std::string_view xml, const BehaviorOperations& operations);

} // namespace engine
