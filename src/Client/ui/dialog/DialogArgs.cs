namespace Client;

public enum DialogShowBtnType
{
    NONE = 0,
    ONE = 1,
    TWO = 2,
    /// <summary>Two buttons, with a price above them.</summary>
    ITEM = 3,
}

public enum DialogInfoType
{
    NORMAL = 0,
    /// <summary>The message box updates its text every second.</summary>
    UPDATEINFO = 1,
}

/// <summary>The argument of a dialog's callbacks.</summary>
public sealed class MessageResult
{
    public object? obj;
}

public abstract class DialogContent
{
    public string? info;

    /// <summary>The texts of the buttons. Null uses the default text.</summary>
    public string? btnLeftstr;
    public string? btnRightstr;
    public string? btnMidstr;

    /// <summary>Sprites for the buttons. Null uses the default sprite.</summary>
    public string? btnLeftIconstr;
    public string? btnRightIconstr;

    public Func<object?, string?>? getInfoFunc;
    public object? getInfoFuncParam;

    public Action<MessageResult>? btnLeftFunc;
    public Action<MessageResult>? btnRightFunc;
    public Action<MessageResult>? btnMidFunc;
    /// <summary>Called when the player closes the message box without pressing one of its buttons.</summary>
    public Action<MessageResult>? closeFunc;

    public bool isAutoClose = true;
    public DialogShowBtnType showBtnType = DialogShowBtnType.TWO;
    public DialogInfoType showInfoType;
    public bool IsBanding;

    /// <summary>The price to show in the message box. Each entry is the ID of a resource or item, and a count.</summary>
    public List<IntegerList>? itemList;

    public string? countDownStr;
    public int countDownTime;
}

public sealed class DialogArgs : DialogContent
{
    /// <summary>The title above the text. Only shown if <see cref="isShowDes"/> is set.</summary>
    public string? title;
    public bool isShowDes;
    public bool IsShowcloseBtn = true;
}
