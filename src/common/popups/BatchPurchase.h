#pragma once
#include "common/widgets/PriceTag.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The base of the popups that sell a currency for diamonds. Each purchase of a day has its own price, and the player
/// chooses how many of them to make at once.
class BatchPurchase : public UIBase {
public:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;

protected:
    /// What one or several purchases cost in diamonds, and how much they give.
    struct Deal {
        int price = 0, amount = 0;
    };

    /// `amount` names the text that shows what the player gets.
    explicit BatchPurchase(const char* amount) : amount_(this, amount) {}

    /// The purchases of a day in their order, and how many of them are left today.
    virtual std::vector<Deal> Deals() const = 0;
    virtual int Left() const = 0;
    /// Draws what is special to the page. Its override calls ShowDeal when no purchase is left.
    virtual void ShowSoldOut(bool soldOut) = 0;
    /// Runs when the player wants more purchases than are left.
    virtual void OnLimitReached() {}
    virtual void OnEndEdit(int typed) = 0;
    virtual void Buy() = 0;

    /// Fills the page again and chooses one purchase.
    void StartOver();
    void Add();
    void Subtract();
    int Count() const { return count_; }
    void SetCount(int count);
    void ShowDeal(Deal deal);
    /// Returns the sum of the next `count` purchases.
    Deal Total(int count) const;
    static bool CanPay(Deal deal);

    View<Node> Tran_add{this, "Tran_add"}, Tran_sub{this, "Tran_sub"};
    View<Text> Txt_nowcount{this, "Txt_nowcount"};

private:
    View<Node> Img_Close{this, "Img_Close"}, Tran_Cancle{this, "Tran_Cancle"}, Tran_Sure{this, "Tran_Sure"};
    View<InputField> Inp_Count{this, "Inp_Count"};
    View<Text> Txt_maxcount{this, "Txt_maxcount"};
    View<Text> amount_;
    PriceTag price_{this, "Img_diamond", "Txt_diamond", {.whenShort = {0.8666f, 0.298f, 0.298f, 1}}};
    int count_ = 1;
};

} // namespace game
