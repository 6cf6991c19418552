using System.Collections;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Client;

// Sends requests to the service for the game's own accounts. The requests are coroutines, which stop when the component that started them is
// destroyed.
public sealed partial class LoginManager
{
    // The account service reports errors as negative numbers. Each list has the errors for one type of request, in the order -1, -2 and so on.
    static readonly LoginError[] loginErrors = [LoginError.AccountError, LoginError.InputFormatError, LoginError.PasswordError];
    static readonly LoginError[] registErrors = [LoginError.RepeatedAccount, LoginError.InputFormatError];
    static readonly LoginError[] bindErrors = [LoginError.RepeatedAccount, LoginError.InputFormatError, LoginError.BindError];

    static string AccountServer => Setting(AppConfig.CONFIG_OF_ACCOUNT_SERVER);

    public string getAccountLoginUrl() => AccountServer + "/login/client";
    public string getAccountRegistUrl() => AccountServer + "/regist/regist";
    public string getAccountRegistVisitUrl() => AccountServer + "/regist/visit";
    public string getAccountRegistBindUrl() => AccountServer + "/regist/bind";
    public string getAccountLastServerUrl() => Setting(AppConfig.CONFIG_OF_GET_LAST_SERVER_URL);
    public string getAccountUpdateLastServerUrl() => Setting(AppConfig.CONFIG_OF_SEND_ACCOUNT_SELECT_SERVER_URL);

    /// <param name="password">The hash of the password. No request to the account service contains the password itself.</param>
    /// <param name="action">Receives the account's name, the login's uid, time and signature (null if the login has failed), and the error.</param>
    [NotForScripts]
    public IEnumerator loginToAccountCenter(string account, string password, Action<string, string[]?, LoginError> action) =>
        SendRequest(getAccountLoginUrl(), loginErrors, (info, error) =>
        {
            var login = error == LoginError.Ok ? ParseLogin(info) : null;
            action(account, login, error == LoginError.Ok && login is null ? LoginError.ServerError : error);
        }, ("account", account), ("password", password));

    /// <param name="action">Receives the new account's uid, or the account's name if the service has refused to create it.</param>
    [NotForScripts]
    public IEnumerator registAccount(string account, string password, string mobile, bool isVisit, Action<string, LoginError> action) =>
        SendRequest(isVisit ? getAccountRegistVisitUrl() : getAccountRegistUrl(), registErrors, (info, error) => action(error == LoginError.Ok ? info : account, error),
            ("account", account), ("password", password), ("mobile", mobile));

    [NotForScripts]
    public IEnumerator bindAccount(string oldaccount, string oldpassword, string account, string password, string mobile, Action<string, LoginError> action) =>
        SendRequest(getAccountRegistBindUrl(), bindErrors, (info, error) => action(error == LoginError.Ok ? info : account, error),
            ("oldaccount", oldaccount), ("oldpassword", oldpassword), ("account", account), ("password", password), ("mobile", mobile));

    /// <summary>
    /// The message for the player if the account service could not store the last request because the service's disk is full. Otherwise null.
    /// </summary>
    internal static string? DiskFullMessage { get; private set; }

    [NotForScripts]
    static IEnumerator SendRequest(string url, LoginError[] refusals, Action<string, LoginError> done, params (string, string)[] form)
    {
        var time = $"{TimeUtils.GetTime()}";
        var sign = HttpUtils.make_sign([form.First(static field => field.Item1 == "account").Item2, time]);
        var request = WebCall.PostForm(url, [.. form, ("time", time), ("sign", sign)]).Send();
        yield return request.WaitForResponse(REQ_TIME_OUT);
        // Reads IsDone only once, since the response may still arrive between the lines.
        var isDone = request.IsDone;
        DiskFullMessage = isDone ? FullDisk.ErrorTextOf(request) : null;
        if (!isDone)
        {
            LoggerHelper.Error($"request url {url} error no answer in time", false);
            done("", LoginError.TimeOut);
        }
        else if (request.Error is { } error)
        {
            LoggerHelper.Error($"request url {url} error {error}", false);
            done("", LoginError.ServerError);
        }
        else
        {
            var (info, result) = Read(request.Text, refusals);
            done(info, result);
        }
    }

    /// <summary>Reads a response of the account service. An unreadable response counts as a server error.</summary>
    static (string Info, LoginError Error) Read(string text, LoginError[] refusals)
    {
        try
        {
            if (JsonNode.Parse(text) is not JsonObject reply || reply["info"] is not { } info) return ("", LoginError.ServerError);
            if ($"{reply["result"]}" == "ok") return ($"{info}", LoginError.Ok);
            var isKnown = int.TryParse($"{info}", NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number) && number < 0 && -number <= refusals.Length;
            return ("", isKnown ? refusals[-number - 1] : LoginError.ServerError);
        }
        catch (Exception e) when (e is JsonException or ArgumentException)
        {
            return ("", LoginError.ServerError);
        }
    }

    static string[]? ParseLogin(string info)
    {
        try
        {
            return JsonNode.Parse(info) is JsonObject login && login["uid"] is { } uid && login["time"] is { } time && login["sign"] is { } sign ? [$"{uid}", $"{time}", $"{sign}"] : null;
        }
        catch (Exception e) when (e is JsonException or ArgumentException)
        {
            return null;
        }
    }
}
