namespace Client;

/// <summary>Which buttons a message box has.</summary>
public enum DialogShowBtnType
{
    NONE = 0,
    ONE = 1,
    TWO = 2,
    /// <summary>Two buttons, and above them what it costs.</summary>
    ITEM = 3,
}

public enum DialogInfoType
{
    NORMAL = 0,
    /// <summary>The text is asked for anew each second.</summary>
    UPDATEINFO = 1,
}

/// <summary>What a button of a dialog hands to its action.</summary>
public sealed class MessageResult
{
    public object? obj;
}

/// <summary>What a message box shows and does, as it is asked for and as it waits.</summary>
public abstract class DialogContent
{
    public string? info;

    /// <summary>No text gives the usual one.</summary>
    public string? btnLeftstr;
    public string? btnRightstr;
    public string? btnMidstr;

    /// <summary>Sprites in place of the buttons' own.</summary>
    public string? btnLeftIconstr;
    public string? btnRightIconstr;

    public Func<object?, string?>? getInfoFunc;
    public object? getInfoFuncParam;

    public Action<MessageResult>? btnLeftFunc;
    public Action<MessageResult>? btnRightFunc;
    public Action<MessageResult>? btnMidFunc;
    /// <summary>The close button, or a tap beside the box.</summary>
    public Action<MessageResult>? closeFunc;

    public bool isAutoClose = true;
    public DialogShowBtnType showBtnType = DialogShowBtnType.TWO;
    public DialogInfoType showInfoType;
    public bool IsBanding;

    /// <summary>What it costs: each a resource or item, and how many.</summary>
    public List<IntegerList>? itemList;

    public string? countDownStr;
    public int countDownTime;
}

/// <summary>What a feature asks for.</summary>
public sealed class DialogArgs : DialogContent
{
    /// <summary>Stands above the text when <see cref="isShowDes"/> is set.</summary>
    public string? title;
    public bool isShowDes;
    public bool IsShowcloseBtn = true;
}
