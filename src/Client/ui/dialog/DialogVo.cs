namespace Client;

public sealed class DialogVo : DialogContent
{
    public string? btntitlestr;
    public bool isShowdes;
    public bool IsshowcloseBtn = true;

    /// <summary>The type of the message box: <see cref="DialogManager.DIALOG_TYPE_COMMON"/> or <see cref="DialogManager.DIALOG_TYPE_TOP"/>.</summary>
    public int dialogType;

    /// <summary>Whether the game cannot continue without an answer.</summary>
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
