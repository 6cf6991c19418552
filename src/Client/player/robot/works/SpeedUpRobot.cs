/*
 * Presents a RobotMaker as a SpeedUpSubject: the properties read the workbench anew on each
 * access, and the actions go to BuildManager. RobotMaker.Update changes the same object, so an
 * open window sees new values without a new subject.
 */
namespace Client;

/// <summary>A robot in production, as shown in the window where players pay to finish something sooner.</summary>
sealed class SpeedUpRobot(RobotMaker maker) : SpeedUpSubject
{
    static BuildManager Manager => BuildManager.Instance;

    public override string ItemKey => BuildingDefine.BUILDING_ROBOTITEM_ID;
    public override int Total => maker.GetCurCountTotalTime();
    /// <summary>
    /// A workbench that is not in production counts as having 0 seconds left, and Price is then
    /// calculated from that 0.
    /// </summary>
    public override int Left => maker.Status == MakerType.Work ? maker.getNeedtime() : 0;
    public override int Price => Manager.getquickGold(Left);
    public override bool HasRequestedHelp => maker.m_helptag != 0;
    public override int Helps => maker.m_helptimes;
    public override int MaxHelps(guild_level_protoItem level) => level.robothelptimes;

    public override void Pay() => Manager.DoSpeedUp(maker);
    public override void RequestHelp() => Manager.send_robot_make_ask_help_c2s((byte)maker.m_index);
    public override void Use(int slot, int count) => Manager.send_robot_make_speedup_by_item_c2s((byte)maker.m_index, slot, count);
}
