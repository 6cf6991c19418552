namespace Client;

public enum DialogShowBtnType
{
    NONE = 0,
    ONE = 1,
    TWO = 2,
    /// <summary>Two buttons, with the price above them.</summary>
    ITEM = 3,
}

public enum DialogInfoType
{
    NORMAL = 0,
    /// <summary>The text is updated every second.</summary>
    UPDATEINFO = 1,
}

/// <summary>The value that a dialog's button passes to its action.</summary>
public sealed class MessageResult
{
    public object? obj;
}

/// <summary>The content and behaviour of a message box.</summary>
public abstract class DialogContent
{
    public string? info;

    /// <summary>If a text is null, the button has its default text.</summary>
    public string? btnLeftstr;
    public string? btnRightstr;
    public string? btnMidstr;

    /// <summary>Sprites that replace the buttons' own.</summary>
    public string? btnLeftIconstr;
    public string? btnRightIconstr;

    public Func<object?, string?>? getInfoFunc;
    public object? getInfoFuncParam;

    public Action<MessageResult>? btnLeftFunc;
    public Action<MessageResult>? btnRightFunc;
    public Action<MessageResult>? btnMidFunc;
    /// <summary>Called when the player clicks the close button or outside the box.</summary>
    public Action<MessageResult>? closeFunc;

    public bool isAutoClose = true;
    public DialogShowBtnType showBtnType = DialogShowBtnType.TWO;
    public DialogInfoType showInfoType;
    public bool IsBanding;

    /// <summary>The price. Each entry is the ID of a resource or item, and a count.</summary>
    public List<IntegerList>? itemList;

    public string? countDownStr;
    public int countDownTime;
}

/// <summary>The arguments with which a feature opens a message box.</summary>
public sealed class DialogArgs : DialogContent
{
    /// <summary>Shown above the text if <see cref="isShowDes"/> is set.</summary>
    public string? title;
    public bool isShowDes;
    public bool IsShowcloseBtn = true;
}
