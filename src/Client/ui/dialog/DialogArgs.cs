namespace Client;

public enum DialogShowBtnType
{
    NONE = 0,
    ONE = 1,
    TWO = 2,
    ITEM = 3,
}

/// <summary>What a button of a dialog hands to its action.</summary>
public sealed class MessageResult
{
    public object? obj;
}

/// <summary>What a message box shows and does.</summary>
public sealed class DialogArgs
{
    public string? info;

    /// <summary>No text gives the usual one.</summary>
    public string? btnLeftstr;
    public string? btnRightstr;
    public string? btnMidstr;

    /// <summary>Sprites in place of the buttons' own.</summary>
    public string? btnLeftIconstr;
    public string? btnRightIconstr;

    public Action<MessageResult>? btnLeftFunc;
    public Action<MessageResult>? btnRightFunc;
    public Action<MessageResult>? btnMidFunc;
    public Action<MessageResult>? closeFunc;

    public bool isAutoClose = true;
    public DialogShowBtnType showBtnType = DialogShowBtnType.TWO;
    public bool IsShowcloseBtn = true;
}
