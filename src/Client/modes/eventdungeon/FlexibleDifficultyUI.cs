/*
 * Draws one difficulty button from its owner's state. The owner assigns the three callbacks before
 * SetData, which draws at once, and calls OnChapterChanged after the selection changes, because
 * the button keeps no copy of it.
 */
using static Client.FlexibleDefine;

namespace Client;

/// <summary>A button that selects a difficulty of the event dungeon.</summary>
[Template("Flexible/MarketHour")]
public sealed partial class FlexibleDifficultyUI : BaseComponent
{
    public Action<int>? p_chooseFunc;
    public Func<int>? p_getCurDifficulty;
    public Func<int, bool>? p_getDiffocultyIsOpen;

    [Node("chooseBtn")] UISprite chooseSp;
    [Node("chooseBtn/btnLb")] UILabel btnLb;
    [Node("locknode")] Node locknode;
    [Node("locknode/lockLb")] UILabel lockLb;

    byte m_difficulty;

    bool IsNormal => m_difficulty == (int)FLEXIBLE_DIFFICULTY.NORMAL;

    public void SetData(byte difficulty)
    {
        m_difficulty = difficulty;
        InitUI();
    }

    public void OnChapterChanged() => InitUI();

    void InitUI()
    {
        btnLb.Text = Text(IsNormal ? "EXPLORE_DIFFICULTY_NAME_1" : "EXPLORE_DIFFICULTY_NAME_2");
        // Without a callback, null == true is false, so the button is drawn as locked.
        btnLb.Node.Active = p_getDiffocultyIsOpen?.Invoke(m_difficulty) == true;
        locknode.Active = !btnLb.Node.Active;
        lockLb.Text = Text("EXPLORE_LEVEL_UN_OPEN_STR");
        // Locked wins over selected, and selected over the plain sprite of the difficulty.
        chooseSp.SpriteName = locknode.Active ? "zhihui" : p_getCurDifficulty?.Invoke() == m_difficulty ? "xuanzhong1" : IsNormal ? "putu" : "kunnan";
    }

    protected override void onCreated() => chooseSp.Node.OnClick(() => p_chooseFunc?.Invoke(m_difficulty));
}
