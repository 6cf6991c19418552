namespace Client;

public sealed partial class ZombieBossAidWnd : BaseWnd
{
    [Argument] long m_bossId;
    [Node("infonode/aidBtn")] Node aidBtn;

    public override void SetFrame(Template frame) => AddFrame(frame, "ZOMBIETIDE_BOSS_AID_STR");

    protected override void registEvent() => aidBtn.OnClick(static () => ZombieBossManager.Instance.send_zombie_boss_open_help_c2s());
}
