namespace Client.Tests.Windows;

/// <summary>
/// What the windows of a feature cannot open without. It stands beside the feature's own tests, and the test of all
/// windows finds it there.
/// </summary>
public interface IWindowArguments
{
    /// <summary>Takes the arguments by the window's name; they are made when the window is about to open.</summary>
    void Declare(Dictionary<string, Func<object?[]>> arguments);
}

sealed class SharedWindowArguments : IWindowArguments
{
    public void Declare(Dictionary<string, Func<object?[]>> arguments)
    {
        arguments[WndNameDefine.TOP_DIALOG] = () => [new DialogVo { info = "Leave now?", dialogType = DialogManager.DIALOG_TYPE_TOP }];
        arguments[WndNameDefine.COMMON_DIALOG] = () => [new DialogVo { info = "Leave now?", dialogType = DialogManager.DIALOG_TYPE_COMMON }];
        arguments[WndNameDefine.MULTI_USE_WND] = () => [new MultiUseVo { p_haveNum = 20, p_useLimitNum = 10 }];
        arguments[WndNameDefine.EXPLAIN_WND] = () => [(int)ExplainDefine.ExplainType.MIRROR];
    }
}
