namespace Client;

/// <summary>
/// Hides a part of the battle screen in a player's first battles, until the lesson about it starts. The node keeps its place, so that the lesson can
/// point at it.
/// </summary>
public sealed class UntoldSign : WoxComponent
{
    [Authored] public int lesson;

    UIWidget sign = null!;
    bool isRevealed;

    protected override void onCreated()
    {
        sign = Node.Get<UIWidget>()!;
        sign.HitTest = _ => isRevealed;
    }

    protected override void onEnabled() => Show();

    protected override void OnUpdate()
    {
        if (!isRevealed) Show();
    }

    void Show()
    {
        isRevealed |= !Global.isSessionOpen || !BattleManager.Instance.IsFirstFight || GuideManager.Instance.WasShown(lesson);
        sign.Alpha = isRevealed ? 1 : 0;
    }
}
