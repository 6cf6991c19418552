using Engine;

namespace Client.Tests.Platform;

/// <summary>Tests for guests who link their progress to an account of another service, so that they can also log in with that account.</summary>
public sealed class LinkTests : EditionFixture
{
    const string Google = "Btn1", Facebook = "Btn2", Guest = "Btn4";

    string Enter(string way)
    {
        var edition = (PlatformBrindle)Choose("Brindle");
        edition.login(Logins.Add);
        Settle();
        Hand.Click(Windows.getWndByname(WndNameDefine.LOGIN_ThirdParty)!.Node.Child(way));
        Settle();
        if (way == Guest) Hand.Click(DialogManager.Instance.CommonDialog!.Node.Child("actionnode/shownode/Bottom/BtnOK"));
        Settle();
        return edition.Account!;
    }

    static void Leave() => JavaBridge.Call(Brindle + "logout");

    bool Link(AccountInfoDefine.AccountLinkType type)
    {
        bool? isLinked = null;
        ((PlatformBrindle)PlatformManager.Instance.CurPlatform).createLinking(type, (isDone, _) => isLinked = isDone);
        Settle();
        return isLinked!.Value;
    }

    [Fact]
    public void Guest_and_linked_account_lead_to_the_same_role()
    {
        var guest = Enter(Guest);
        Assert.True(Link(AccountInfoDefine.AccountLinkType.GOOGLE));
        Leave();
        Assert.Equal(guest, Enter(Google));
        Leave();
        Assert.Equal(guest, Enter(Guest));
    }

    [Fact]
    public void Account_with_its_own_game_cannot_be_linked_to_a_guest()
    {
        var other = Enter(Google);
        Leave();
        Enter(Guest);
        Assert.False(Link(AccountInfoDefine.AccountLinkType.GOOGLE));
        Leave();
        Assert.Equal(other, Enter(Google));
    }
}
