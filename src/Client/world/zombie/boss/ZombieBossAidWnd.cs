namespace Client;

/// <summary>Asks other players for help against a boss.</summary>
public sealed partial class ZombieBossAidWnd : BaseWnd
{
    [Argument] long m_bossId;
    [Node("infonode/tipLb")] UILabel tipLb;
    [Node("infonode/aidBtn")] Node aidBtn;
    [Node("infonode/aidBtn/btnLb")] UILabel btnLb;

    Template frame = null!;

    public override void SetFrame(Template frame) => this.frame = frame;

    protected override void init() => AddFrame(frame, "ZOMBIETIDE_BOSS_AID_STR");

    protected override void registEvent() => aidBtn.OnClick(static () => ZombieBossManager.Instance.send_zombie_boss_open_help_c2s());

    protected override void initWnd() => tipLb.Text = Text("ZOMBIETIDE_BOSS_AID_TIP_STR");
}
