/*
 * Shows the month card's offer or, once the player owns it, the remaining days and the button for
 * the daily reward. registEvent looks up the card's row and its charge row, and UpdateMonthPanel
 * reads both, so the lookup has to come first. UpdateMonthPanel runs when the window opens and on
 * the three subscribed events, and takes the card's state from ChargeManager anew. A click only
 * calls ChargeManager or shows a notice; the display changes with the next event.
 */
namespace Client;

/// <summary>The month card in the shop: its daily rewards, and its price or remaining days.</summary>
[Template("Mall/MonthCardPanel")]
public sealed partial class MonthCardPanel : BaseWnd
{
    const int MONTHCARDDAY = 30, SlotWidth = 127;

    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template m_itemTemplates;
    [Node("sayNode/sayLb")] UILabel sayLb;
    [Node("DesNode/DayNode/des4Lb")] UILabel m_daysLb;
    [Node("DesNode/GoldNode/des4Lb")] UILabel m_goldLb;
    [Node("LevelData")] Node m_leftGo;
    [Node("LevelData/desLb")] UILabel m_leftLb;
    [Node("BtnNode/BuyBtn")] Node m_buyBtn;
    [Node("BtnNode/BuyBtn/Goldbtn")] Node m_goldBtn;
    [Node("BtnNode/BuyBtn/Goldbtn/Label")] PriceLabel m_goldPriceLb;
    [Node("BtnNode/BuyBtn/MoneyBtn")] Node m_moneyBtn;
    [Node("BtnNode/BuyBtn/MoneyBtn/Label")] UILabel m_moneyPriceLb;
    [Node("BtnNode/RewardBtn")] UISprite m_rewardBtn;
    [Node("BtnNode/RewardBtn/Label")] UILabel m_rewardLb;
    [Node("ItemPos")] Node m_itemPos;

    privilege_card_protoItem? m_monthcardproto;
    recharge_protoItem? m_protodata;

    static ChargeManager Charges => ChargeManager.Instance;

    protected override void initFixLb() => m_daysLb.Text = Text("MONTHCARD_DAY_STR", MONTHCARDDAY);

    protected override void registEvent()
    {
        m_monthcardproto = Charges.getMonthCardProto();
        m_protodata = Charges.getChargeProto(m_monthcardproto?.chargeid ?? 0);
        var rewards = ItemRow.Items(m_monthcardproto?.rewards);
        ItemRow.Show(rewards, m_itemTemplates, m_itemPos, (GameUtils.GetContentPosition(SlotWidth, rewards.Count, 0), SlotWidth));
        m_buyBtn.OnClick(OnClickBuy);
        m_rewardBtn.Node.OnClick(OnClickReward);
        Subscribe(UpdateMonthPanel, Event.CHARGE_UPDATE, Event.MONTHCARD, Event.TIMECHANGEEVENT);
    }

    protected override void initWnd() => UpdateMonthPanel();

    void UpdateMonthPanel()
    {
        // A gold price of 1 or more selects the gold button, and 0 selects the money button. A
        // missing charge row counts as 0.
        var (card, price) = (Charges.getMonthCard(), m_protodata?.marlusegoldnum ?? 0);
        (m_goldBtn.Active, m_moneyBtn.Active) = (price >= 1, price < 1);
        m_goldPriceLb.ShowProduct(price);
        m_moneyPriceLb.Text = Charges.getDefaultPrice(m_protodata);
        // Adds both gold amounts of the charge row, so 300 and 30 give 330.
        m_goldLb.Text = NumberTexts.Of((m_protodata?.getgoldnum ?? 0) + (m_protodata?.givegoldnum ?? 0));

        // A ready card is also an owned one, so it hides the buy button and shows the days and the
        // reward button.
        var (isOwned, isReady) = (card.p_cardState != MonthCardType.NONE, card.p_cardState == MonthCardType.CANREWARD);
        m_buyBtn.Active = !isOwned;
        m_leftGo.Active = isOwned;
        m_rewardBtn.Node.Active = isOwned;
        m_leftLb.Text = $"{card.p_leftday}";
        (m_rewardBtn.SpriteName, m_rewardLb.Text) = isReady ? ("anniu_3", Text("TASK_COMPLETE_STR")) : ("anniu_1", Text("TASK_HISTORY_STR"));
        sayLb.Text = Text(isReady ? "MONTHCARD_READY_STR" : "MONTHCARD_GREETING_STR");
    }

    void OnClickBuy() => Charges.ConfirmAndCharge(m_monthcardproto?.chargeid ?? 0, Text("MONTHCARD_DES3_STR"), 1, Charges.send_group_purchase_buy_c2s);

    static void OnClickReward()
    {
        // The reward button is visible for every owned card, even when there is nothing to
        // collect, so the state is checked again here.
        if (Charges.getMonthCardType() == MonthCardType.CANREWARD) Charges.send_card_receive_mcard_c2s();
        else Notify("MONTH_TIPS_STR");
    }
}
