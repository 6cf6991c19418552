namespace Client;

public sealed class BoxSuccessManager : BaseManager<BoxSuccessManager>
{
    public BoxSuccessManager()
    {
        regist<BoxSuccessWnd>(WndNameDefine.BOX_REWARD_SUCCESS_WND);
        regist<CommonPassSuccessWnd>(WndNameDefine.COMMON_PASS_SUCCESS_WND);
    }
}
