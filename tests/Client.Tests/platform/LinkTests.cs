/*
 * Logs in through the buttons of the real login window, links accounts, logs out, and compares the
 * accounts that later logins lead to. LogInWith creates the edition again each time, while Link
 * works on the current one and therefore needs a login first.
 */
using Engine;

namespace Client.Tests.Platform;

/// <summary>Tests for guests who link their progress to an account of another service, so that they can also log in with that account.</summary>
public sealed class LinkTests : EditionFixture
{
    const string GoogleButton = "Btn1", GuestButton = "Btn4";

    string LogInWith(string button)
    {
        var edition = (PlatformBrindle)CreateEdition("Brindle");
        edition.login(Logins.Add);
        Settle();
        Hand.Click(Windows.getWndByname(WndNameDefine.LOGIN_ThirdParty)!.Node.Child(button));
        Settle();
        // Only the guest login asks for a confirmation, in a dialog that has to be open before it
        // can be clicked.
        if (button == GuestButton) Hand.Click(DialogManager.Instance.CommonDialog!.Node.Child("actionnode/shownode/Bottom/BtnOK"));
        Settle();
        return edition.Account!;
    }

    static void LogOut() => JavaBridge.Call(Brindle + "logout");

    bool Link(AccountInfoDefine.AccountLinkType type)
    {
        // Stays null if the callback does not run, so that reading Value below throws instead of
        // passing as a refusal.
        bool? isLinked = null;
        ((PlatformBrindle)PlatformManager.Instance.CurPlatform).createLinking(type, (isDone, _) => isLinked = isDone);
        Settle();
        return isLinked!.Value;
    }

    [Fact]
    public void Guest_and_linked_account_lead_to_the_same_role()
    {
        var guest = LogInWith(GuestButton);
        Assert.True(Link(AccountInfoDefine.AccountLinkType.GOOGLE));
        LogOut();
        Assert.Equal(guest, LogInWith(GoogleButton));
        LogOut();
        Assert.Equal(guest, LogInWith(GuestButton));
    }

    [Fact]
    public void Account_with_its_own_game_cannot_be_linked_to_a_guest()
    {
        // This login gives the Google account a role of its own, which is the reason for the
        // refusal.
        var other = LogInWith(GoogleButton);
        LogOut();
        LogInWith(GuestButton);
        Assert.False(Link(AccountInfoDefine.AccountLinkType.GOOGLE));
        LogOut();
        Assert.Equal(other, LogInWith(GoogleButton));
    }
}
