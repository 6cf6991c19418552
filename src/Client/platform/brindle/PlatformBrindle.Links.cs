/*
 * Links, unlinks and lists external accounts, and deletes the membership. Each change is asked
 * through its own KitRequest together with the caller's callback, and End later closes that
 * request with the SDK's answer. Only getLinked gets its result directly from the call.
 */
using System.Text.Json.Nodes;
using static Client.AccountInfoDefine;

namespace Client;

// External accounts that can be linked to the same game, so that the player can log in with any of them.
public sealed partial class PlatformBrindle
{
    readonly KitRequest link, unlink, deletion;

    /// <summary>Returns the external accounts that are linked. Empty if the SDK fails.</summary>
    public List<AccountLinkType> getLinked()
    {
        try
        {
            // The answer is searched for names as plain text, in lower case so that "Google"
            // matches too. The result follows the order of the table below, not that of the
            // answer.
            var text = BrindleSDK.getLinked().ToLowerInvariant();
            return [.. new[] { ("google", AccountLinkType.GOOGLE), ("facebook", AccountLinkType.FACKBOOK), ("naver", AccountLinkType.NAVER), ("apple", AccountLinkType.APPLE) }
                .Where(each => text.Contains(each.Item1)).Select(each => each.Item2)];
        }
        catch (JavaException e)
        {
            LoggerHelper.Error(e.Message);
            return [];
        }
    }

    public void createLinking(AccountLinkType type, Action<bool, string> callback) => link.Ask(() => BrindleSDK.createLinking(accountlinktype2loginint(type)), callback);

    public void deleteLinking(AccountLinkType type, Action<bool, string> callback) => unlink.Ask(() => BrindleSDK.deleteLinking(accountlinktype2loginint(type)), callback);

    public void deleteMember(Action<bool, string> callback) => deletion.Ask(BrindleSDK.deleteMember, callback);

    /// <summary>
    /// The SDK expects the numbers of BrindleLoginType, so the game's own enum must not be cast
    /// directly. Types without an entry become GUEST, which is 0.
    /// </summary>
    static int accountlinktype2loginint(AccountLinkType type) => type switch
    {
        AccountLinkType.GOOGLE => (int)BrindleLoginType.GOOGLE,
        AccountLinkType.FACKBOOK => (int)BrindleLoginType.FACEBOOK,
        AccountLinkType.NAVER => (int)BrindleLoginType.NAVER,
        AccountLinkType.APPLE => (int)BrindleLoginType.APPLE,
        _ => (int)BrindleLoginType.GUEST,
    };

    /// <summary>
    /// A "ret" of 1 means success and other numbers mean failure. "data" is passed on in both
    /// cases.
    /// </summary>
    static bool End(KitRequest request, JsonObject answer) => request.End(Number(answer, "ret") == 1, Field(answer, "data"));
}
