namespace Client;

/// <summary>A text that flies up from a boss and shows the damage that a player has just done.</summary>
[Template("NewZombie/ZombieBossWnd", "infonode/flynode/flycell")]
public sealed partial class ZombieBossHurtFlyCell : WoxComponent
{
    const float Seconds = 2;
    static readonly Vector3 flightOffset = new(0, 200, 0);

    [Node("tipLb")] UILabel tipLb;

    public void SetData(string rolename, long adddamage, Action<ZombieBossHurtFlyCell> endcallfunc)
    {
        tipLb.Text = Text("ZOMBIETIDE_BOSS_FLY_HURT_STR", rolename, adddamage);
        UIUtils.addpositionTween(Node, 0, 0, TweenMethod.Linear, Seconds, Vector3.Zero, flightOffset, false).SetFinished(() => endcallfunc(this));
    }
}
