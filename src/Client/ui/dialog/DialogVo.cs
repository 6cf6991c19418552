namespace Client;

/// <summary>One message box as it waits and is shown.</summary>
public sealed class DialogVo
{
    public string? info;
    public string? btntitlestr;
    public string? btnLeftstr;
    public string? btnRightstr;
    public string? btnMidstr;
    public string? btnLeftIconstr;
    public string? btnRightIconstr;
    public Func<object?, string?>? getInfoFunc;
    public object? getInfoFuncParam;
    public Action<MessageResult>? btnLeftFunc;
    public Action<MessageResult>? btnRightFunc;
    public Action<MessageResult>? btnMidFunc;
    public Action<MessageResult>? closeFunc;
    public bool isAutoClose;
    public bool isShowdes;
    public DialogShowBtnType showBtnType;
    public DialogInfoType showInfoType;
    public bool IsshowcloseBtn = true;
    public bool IsBanding;
    public List<IntegerList>? itemList;
    public string? countDownStr;
    public int countDownTime;

    /// <summary><see cref="DialogManager.DIALOG_TYPE_COMMON"/> or <see cref="DialogManager.DIALOG_TYPE_TOP"/>.</summary>
    public int dialogType;

    /// <summary>The game cannot go on without an answer.</summary>
    public bool MustAnswer => dialogType == DialogManager.DIALOG_TYPE_TOP && !IsshowcloseBtn && showBtnType != DialogShowBtnType.NONE;

    public void init(DialogArgs args, int type)
    {
        dialogType = type;
        (info, btntitlestr, isShowdes) = (args.info, args.title, args.isShowDes);
        (btnLeftstr, btnRightstr, btnMidstr) = (args.btnLeftstr, args.btnRightstr, args.btnMidstr);
        (btnLeftIconstr, btnRightIconstr) = (args.btnLeftIconstr, args.btnRightIconstr);
        (getInfoFunc, getInfoFuncParam) = (args.getInfoFunc, args.getInfoFuncParam);
        (btnLeftFunc, btnRightFunc, btnMidFunc, closeFunc) = (args.btnLeftFunc, args.btnRightFunc, args.btnMidFunc, args.closeFunc);
        (isAutoClose, IsshowcloseBtn, IsBanding) = (args.isAutoClose, args.IsShowcloseBtn, args.IsBanding);
        (showBtnType, showInfoType, itemList) = (args.showBtnType, args.showInfoType, args.itemList);
        (countDownStr, countDownTime) = (args.countDownStr, args.countDownTime);
    }
}
