namespace Client;

/// <summary>The windows that show what the player has won.</summary>
public sealed class BoxSuccessManager : BaseManager<BoxSuccessManager>
{
    public BoxSuccessManager() => regist<CommonPassSuccessWnd>(WndNameDefine.COMMON_PASS_SUCCESS_WND);
}
