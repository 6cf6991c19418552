/*
 * Carries the settings of one dialog from DialogManager to its MessageBox. DialogManager calls
 * init on a new record before it queues or opens the dialog, so a caller that later assigns other
 * values to its DialogArgs does not change the waiting dialog.
 */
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

    /// <summary>
    /// Copies field by field, so a setting added to DialogContent or DialogArgs must be added here
    /// too, or the message box sees its default.
    /// </summary>
    public void init(DialogArgs args, int type)
    {
        dialogType = type;
        info = args.info;
        btntitlestr = args.title;
        isShowdes = args.isShowDes;
        btnLeftstr = args.btnLeftstr;
        btnRightstr = args.btnRightstr;
        btnMidstr = args.btnMidstr;
        (btnLeftIconstr, btnRightIconstr) = (args.btnLeftIconstr, args.btnRightIconstr);
        (getInfoFunc, getInfoFuncParam) = (args.getInfoFunc, args.getInfoFuncParam);
        btnLeftFunc = args.btnLeftFunc;
        btnRightFunc = args.btnRightFunc;
        btnMidFunc = args.btnMidFunc;
        closeFunc = args.closeFunc;
        isAutoClose = args.isAutoClose;
        IsshowcloseBtn = args.IsShowcloseBtn;
        IsBanding = args.IsBanding;
        showBtnType = args.showBtnType;
        showInfoType = args.showInfoType;
        // Copies only the reference, so later changes to the caller's list still show.
        itemList = args.itemList;
        (countDownStr, countDownTime) = (args.countDownStr, args.countDownTime);
    }
}
