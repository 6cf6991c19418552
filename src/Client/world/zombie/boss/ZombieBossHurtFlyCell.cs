using System.Numerics;

namespace Client;

/// <summary>What somebody has just done to a boss: it flies up and is gone.</summary>
[Template("NewZombie/ZombieBossWnd", "infonode/flynode/flycell")]
public sealed partial class ZombieBossHurtFlyCell : WoxComponent
{
    const float Seconds = 2;
    static readonly Vector3 way = new(0, 200, 0);

    [Node("tipLb")] UILabel tipLb;

    public void SetData(string rolename, long adddamage, Action<ZombieBossHurtFlyCell> endcallfunc)
    {
        tipLb.Text = Text("ZOMBIETIDE_BOSS_FLY_HURT_STR", rolename, adddamage);
        UIUtils.addpositionTween(Node, 0, 0, TweenMethod.Linear, Seconds, Vector3.Zero, way, false).SetFinished(() => endcallfunc(this));
    }
}
