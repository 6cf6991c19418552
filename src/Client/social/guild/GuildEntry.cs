namespace Client;

/// <summary>A text field for a guild's name or short code. The server checks the text, and the result appears next to the field.</summary>
public sealed partial class GuildEntry : WoxComponent
{
    const string m_passstr = "xuanzeduigou_1", m_failstr = "cuowu_1";
    const int RandomCharacters = 3;

    [Node] UIInput InputNode;
    [Node] UILabel errorLb;
    [Node] UISprite Ispass;
    [Node] Node? RandomBtn;

    Func<string, bool> isLengthValid = null!;
    Action<string> requestCheck = null!;
    string errorKey = "";
    /// <summary>The text that was last checked. This text is not checked again when the field loses the focus.</summary>
    string checkedText = "";

    Action? onAccepted;
    bool isChecking;

    /// <summary>Raised after the server has checked the text. The argument is true if the text is allowed.</summary>
    public event Action<bool>? Checked;

    public bool IsOk { get; private set; }

    public string Value { get => InputNode.Value; set => InputNode.Value = checkedText = value; }

    /// <summary>The reason why the text was rejected. Empty if it was accepted or not checked yet.</summary>
    public string Fault => errorLb.Text;

    /// <summary>Returns whether the server is still checking the text. If so, the given action runs once the server has accepted the text.</summary>
    public bool DelayUntilChecked(Action confirm)
    {
        if (isChecking) onAccepted = confirm;
        return isChecking;
    }

    public void SetUpForName()
    {
        var (shortest, longest) = (GUILD_COMMAND.Value(GUILD_COMMAND.NAME_MIN_NUM), GUILD_COMMAND.Value(GUILD_COMMAND.NAME_MAX_NUM));
        InputNode.LimitName(longest);
        isLengthValid = text => UIUtils.GetStringByteLength(text) is var length && length >= shortest && length <= longest;
        SetUp(static text => GuildManager.Instance.send_guild_check_name_c2s(text), "GUILD_NAMEERROR_STR", "GUILDDEFAULENAME_STR", Event.GUILD_CHANGENAME);
    }

    public void SetUpForCode()
    {
        var letters = GUILD_COMMAND.Value(GUILD_COMMAND.CODE_NUM);
        isLengthValid = text => text.Length == letters;
        SetUp(static text => GuildManager.Instance.send_guild_check_code_c2s(text), "GUILD_CODEERROR_STR", "GUILDDEFAULECODE_STR", Event.GUILD_CHANGECODE);
        RandomBtn?.OnClick(() =>
        {
            InputNode.Value = RandomCode();
            Check();
        });
    }

    void SetUp(Action<string> asks, string faultKey, string hintKey, Event<int> answer)
    {
        requestCheck = asks;
        errorKey = faultKey;
        errorLb.Text = "";
        InputNode.Placeholder = Text(hintKey);
        (Ispass.Node.Active, errorLb.Node.Active) = (false, false);
        InputNode.Submitted += _ => Check();
        InputNode.SelectionChanged += isSelected =>
        {
            if (!isSelected && Node.ActiveInHierarchy && InputNode.Value != checkedText) Check();
        };
        Subscribe(answer, errno => Show(errno == 0 ? "" : Text($"Error_{errno}")));
    }

    void Check()
    {
        checkedText = InputNode.Value;
        isChecking = isLengthValid(checkedText);
        if (isChecking) requestCheck(checkedText);
        else Show(Text(errorKey));
    }

    void Show(string error)
    {
        IsOk = error.Length == 0;
        (Ispass.Node.Active, errorLb.Node.Active) = (true, !IsOk);
        (Ispass.SpriteName, errorLb.Text) = (IsOk ? m_passstr : m_failstr, error);
        Checked?.Invoke(IsOk);
        var next = onAccepted;
        (onAccepted, isChecking) = (null, false);
        if (IsOk) next?.Invoke();
    }

    /// <summary>Lower-case letters, upper-case letters and digits are equally likely.</summary>
    static string RandomCode() => string.Concat(Enumerable.Range(0, RandomCharacters).Select(static _ => Random.Shared.Next(3) switch
    {
        0 => (char)('a' + Random.Shared.Next(26)),
        1 => (char)('A' + Random.Shared.Next(26)),
        _ => (char)('0' + Random.Shared.Next(10)),
    }));
}
