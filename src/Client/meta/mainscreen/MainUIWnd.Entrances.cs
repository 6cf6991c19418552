using static Client.FunctionOpenDefine;

namespace Client;

// The buttons to which the icons of new functions fly.
public sealed partial class MainUIWnd : IWindowFunctionOpen
{
    [Node("shownode/selfnode/TopLeft/topleftpos/guidenode/guideBtn")] Node taskBtn;

    public string windowName => MainScreen;

    public FunctionOpenInfo? GetOpenFuncTarget(int funcID) => EntranceOf(funcID) is { ActiveInHierarchy: true } entrance ? FunctionOpenInfo.Create(funcID, entrance) : null;

    public void CheckFunctionOpen() { }

    public void FuncOpenShow(int funcID) => ChangeToNormalState();

    public void FlyIconStart(int funcID) { }

    public void FlyIconComplete(int funcID)
    {
        if (EntranceOf(funcID) is { } entrance) FlyWordManager.Pulse(entrance);
    }

    /// <summary>Returns the button of a function. For functions on the second page, this is the button that switches pages.</summary>
    Node? EntranceOf(int function) => function switch
    {
        FUNC_TASK => taskBtn,
        FUNC_GUILD => changeBtn,
        FUNC_ZOMBIE => zombieBtn,
        FUNC_ADVENTURE or FUNC_MIRROR or FUNC_SALLY or FUNC_GROUP_CHALLENGE or FUNC_EXPEDITION => Button("fight"),
        _ => null,
    };
}
