namespace Client;

/// <summary>Registers the popups for rewards. <see cref="ItemManager"/> opens them.</summary>
public sealed class BoxSuccessManager : BaseManager<BoxSuccessManager>
{
    public BoxSuccessManager()
    {
        regist<BoxSuccessWnd>(WndNameDefine.BOX_REWARD_SUCCESS_WND);
        regist<CommonPassSuccessWnd>(WndNameDefine.COMMON_PASS_SUCCESS_WND);
    }
}
