/*
 * Shows one cell for each kind of hero and collects the chosen ones in m_allChooseList. Taps on
 * cells and on star buttons both change this list, and the cells only display the result.
 * Submitting hides the window and hands the list to the window that opened this one, which turns
 * the kinds into actual heroes.
 */
namespace Client;

/// <summary>Lets the player choose the kinds of heroes to recycle: one by one, or all kinds with a certain number of stars at once.</summary>
public sealed partial class HeroBatchDecWnd : BaseWnd
{
    const int MinStars = HeroDefine.HERO_STAR_BLUE;

    [Argument] List<BaseData> heroes;
    [Node("SubmitBtn")] Node submitBtn;
    [Node("Content/Node")] QorGridList m_grid;
    [Node("StartNode/{0..2}/Btn")] Node[] starBtns;
    [Node("StartNode/{0..2}/Btn/ChooseSp")] Node[] starMarks;
    [Node("StartNode/{0..2}/Label")] UILabel[] starLbs;

    readonly List<BaseData> m_allChooseList = [];
    List<BaseData> m_allherolist = [];

    public override void SetFrame(Template frame) => AddFrame(frame, "HERO_BATCHDEC_STR");

    /// <summary>Fills the list with one hero of each kind. Choosing this hero chooses all others of the same kind, too.</summary>
    protected override void OnArguments()
    {
        m_allChooseList.Clear();
        // DistinctBy keeps the first hero of each proto ID. The proto ID also breaks ties between
        // equal stars, so the order does not depend on the order of the argument.
        m_allherolist = [.. heroes.DistinctBy(ProtoOf).OrderBy(StarOf).ThenBy(ProtoOf)];
    }

    protected override void init() => m_grid.InitWith<HeroBatchDecCell>(cell => cell.SetClickItem(clickCell));

    protected override void initFixLb()
    {
        for (var i = 0; i < starLbs.Length; i++) starLbs[i].Text = Text("HERO_STARTDEC_STR", MinStars + i);
    }

    protected override void registEvent()
    {
        // The list must stay the first result, because HeroListWnd looks for it at that position.
        submitBtn.OnClick(() => PopWindowManager.Instance.hide(MyWndname, true, [m_allChooseList]));
        foreach (var (i, button) in starBtns.Index()) button.OnClick(() => ToggleStar(i));
    }

    protected override void initWnd() => m_grid.SetData([.. m_allherolist]);

    static int ProtoOf(BaseData hero) => hero.getValueInt32(ATTR_PROTOID);

    static int StarOf(BaseData hero) => HeroUtil.Row(hero)?.star ?? 0;

    /// <summary>
    /// Returns whether the hero is chosen after the tap. The cell uses this result to set its mark.
    /// </summary>
    bool clickCell(BaseData hero)
    {
        if (m_allChooseList.Remove(hero)) return false;
        m_allChooseList.Add(hero);
        return true;
    }

    void ToggleStar(int index)
    {
        // The mark's visibility is the only record of whether a star button is on.
        var isOn = starMarks[index].Active = !starMarks[index].Active;
        var kinds = m_allherolist.Where(hero => StarOf(hero) == MinStars + index).ToList();
        // Leaves out kinds that were already chosen one by one. A kind listed twice would stay
        // chosen after a tap, because clickCell removes just one entry.
        if (isOn) m_allChooseList.AddRange(kinds.Except(m_allChooseList).ToList());
        else m_allChooseList.RemoveAll(kinds.Contains);
        foreach (var cell in m_grid.GetAllCells().OfType<HeroBatchDecCell>()) cell.clickItem(m_allChooseList.Contains(cell.Hero));
    }
}

[Template("HeroList/HeroBatchDecWnd", "Content/Cell")]
public sealed partial class HeroBatchDecCell : NewQorBaseCell<BaseData>
{
    [Node("herobgSp")] UISprite m_bgSp;
    [Node("herobgSp/heroSp")] UISprite m_iconSp;
    [Node("herobgSp/Choose")] Node m_chooseSp;

    Func<BaseData, bool>? m_clickFunc;

    public BaseData Hero => m_data;

    /// <summary>
    /// The proto ID is unique here because the window lists one hero of each kind.
    /// </summary>
    public override object? GetDataId() => Hero.getValueInt32(ATTR_PROTOID);

    public void SetClickItem(Func<BaseData, bool> click) => m_clickFunc = click;

    public void clickItem(bool ischose) => m_chooseSp.Active = ischose;

    /// <summary>
    /// Without a click handler, the result is null, which counts as not chosen.
    /// </summary>
    protected override void registEvent() => m_bgSp.Node.OnClick(() => clickItem(m_clickFunc?.Invoke(Hero) == true));

    protected override void initCell()
    {
        HeroUtil.setHeroIconSp(m_iconSp, Hero.getValueInt32(ATTR_PROTOID));
        ItemUtil.setHeroBgSp(m_bgSp, HeroUtil.Row(Hero)?.star ?? 0);
    }
}
