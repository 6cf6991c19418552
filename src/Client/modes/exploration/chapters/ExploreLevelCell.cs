namespace Client;

/// <summary>A level on the map of its chapter.</summary>
public sealed partial class ExploreLevelCell : LampTowerCell
{
    [Node("bgsp/levelsp")] UISprite levelsp;

    explore_section_protoItem Row => explore_section_proto.Instance.FindById(m_levelId)!;

    protected override bool IsOpen => ExploreManager.Instance.GetLevelIsOpen(m_levelId);
    protected override string PageWnd => WndNameDefine.EXPLORE_LEVELINFO_WND;
    protected override string WhyClosed =>
        ExploreManager.Instance.LevelToOpen(Row.own_chapter, Row.difficulty) is > 0 and var level ? Text("ACTIVELEVEL_STR", level) : Text("EXPLORE_LEVEL_UN_OPEN_STR");

    protected override int Before =>
        Row is var own && explore_section_proto.Instance._table.Find(row => row.own_chapter == own.own_chapter && row.difficulty == own.difficulty && row.index == own.index - 1) is { } before
            ? before.Number : 0;

    protected override void ShowName()
    {
        levelLb.Text = ExploreManager.Instance.GetLevelShowStr(m_levelId);
        levelsp.SpriteName = explore_difficulty_proto.Instance.FindById(Row.difficulty)?.levelicon ?? "";
    }
}
