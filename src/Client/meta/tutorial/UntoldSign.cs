namespace Client;

/// <summary>
/// Hides a part of the battle screen in a player's first battles, until the lesson about it starts. The node keeps its place, so that the lesson can
/// point at it.
/// </summary>
public sealed class UntoldSign : WoxComponent
{
    [Authored] public int lesson;

    UIWidget sign = null!;
    bool isTold;

    protected override void onCreated()
    {
        sign = Node.Get<UIWidget>()!;
        sign.HitTest = _ => isTold;
    }

    protected override void onEnabled() => Show();

    protected override void OnUpdate()
    {
        if (!isTold) Show();
    }

    void Show()
    {
        isTold |= !Global.isSessionOpen || !BattleManager.Instance.IsFirstFight || GuideManager.Instance.WasShown(lesson);
        sign.Alpha = isTold ? 1 : 0;
    }
}
