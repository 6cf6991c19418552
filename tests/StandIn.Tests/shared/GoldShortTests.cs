using Client;
using Client.Tests.Windows;
using Engine;

namespace StandIn.Tests;

/// <summary>Tests what happens if the player cannot pay a price, from the server's error to the text on the screen.</summary>
public sealed class GoldShortTests() : ClientFixture(Interface.Build)
{
    /// <summary>An item with which players can change their name without paying gold.</summary>
    const int NameCard = 3001;

    [Fact]
    public void Prompt_shows_the_owned_and_the_missing_gold()
    {
        var price = 0;
        Change(role =>
        {
            price = role.CommonSetting(CommonValueDefine.COMMON_BUY_CHANGE_NAME_CARD_VALUE);
            role.Pay(NameCard, role.Count(NameCard));
            role.Pay(ResourceTypeDefine.GOLD, role.Count(ResourceTypeDefine.GOLD) - price + 1);
        });
        // The first change of name is free, so only the second one fails for lack of gold.
        NetWorkManager.Instance.SendMsg(new modify_name_gender_c2s("First"), true, true);
        NetWorkManager.Instance.SendMsg(new modify_name_gender_c2s("Second"), true, true);
        SpinUntil(() => PopWindowManager.Instance.IsFullyOpen(WndNameDefine.NORMALCHARGE_WND), "no prompt comes");
        var prompt = PopWindowManager.Instance.getWndByname(WndNameDefine.NORMALCHARGE_WND)!.Node;
        Assert.Equal((NumberTexts.Of(price - 1), "1"), (prompt.Child("0/goldnumLb").Get<UILabel>()!.Text, prompt.Child("1/goldnumLb").Get<UILabel>()!.Text));
    }
}
