using Engine;

namespace Client.Tests;

public sealed class HeroVo(string name)
{
    public string Name => name;
    public int Level = 1;
}

public sealed partial class RosterWnd : BaseWnd
{
    [Argument] HeroVo[] heroes;
    [Node] Node cheerBtn;
    [Node] QorGridList list;

    protected override void init() => list.InitWith<HeroCell>();

    protected override void registEvent()
    {
        cheerBtn.OnClick(RaiseLevels);
        Subscribe(Event.HERO_NUMCHANGE, initWnd);
    }

    protected override void initWnd() => list.SetData(heroes);

    void RaiseLevels()
    {
        foreach (var hero in heroes) hero.Level++;
        initWnd();
    }
}

[Template("Sample/RosterWnd", "view/heroCell")]
public sealed partial class HeroCell : NewQorBaseCell<HeroVo>
{
    [Node] UILabel nameLb;
    [Node] UILabel levelLb;

    protected override void initCell() => (nameLb.Text, levelLb.Text) = (m_data.Name, $"Level {m_data.Level}");
}
