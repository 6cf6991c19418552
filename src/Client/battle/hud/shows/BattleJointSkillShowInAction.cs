namespace Client;

/// <summary>The start of the joint skill, in which the heroes appear side by side.</summary>
[Template("BattleShow/BattleJointSkillShowInAction")]
public sealed partial class BattleJointSkillShowInAction : WoxComponent
{
    const int Width = 290, Max = 4;

    /// <summary>
    /// The order of the heroes from left to right, for each number of heroes from 0 to 4. The entries are indexes in the list of heroes.
    /// </summary>
    static readonly int[][] order = [[], [0], [0, 1], [2, 0, 1], [2, 0, 3, 1]];

    [Node("actionnode")] Node m_actionnode;
    [Node("actionnode/JointHeroCell")] Node m_herocellGo;
    [Node("actionnode/word/wordLb")] UILabel wordLb;

    readonly List<BattleJointSkillShowInHeroCell> m_herocells = [];

    /// <param name="inactioncall">Called when all heroes have appeared.</param>
    public void PlayJointInAction(int teamIndex, Action? inactioncall, Action? fincall)
    {
        Clear();
        UIUtils.ChangeUIAdjustByHeight(Node);
        m_herocellGo.Active = false;
        var team = BattleManager.Instance.p_BattleCore!.getTeamAllController(teamIndex);
        if (team.Count == 0)
        {
            inactioncall?.Invoke();
            fincall?.Invoke();
            return;
        }
        wordLb.Text = Text("JOINT_SKILL_STR");
        Node.Active = true;
        var indices = order[Math.Min(team.Count, Max)];
        foreach (var (i, member) in indices.Index()) Add(team[member].p_data, i, indices.Length);
        SoundManager.Instance.playUIEffectSound("hetijilihui.mp3");
        PlayAll(static (cell, slot, end) => cell.PlayInAction(slot, end), () =>
        {
            inactioncall?.Invoke();
            PlayAll(static (cell, slot, end) => cell.PlayOutAction(slot, end), () =>
            {
                Node.Active = false;
                Clear();
                fincall?.Invoke();
            });
        });
    }

    void Add(BaseData hero, int slot, int count)
    {
        var cell = m_herocellGo.Clone(m_actionnode).GetOrAdd<BattleJointSkillShowInHeroCell>();
        cell.Node.Active = true;
        cell.Node.LocalPosition = new Vector3(UIUtils.GetCellPosByMiddle(Width, slot + 1, count), 0, 0);
        cell.SetHeroData(hero);
        m_herocells.Add(cell);
    }

    /// <summary>Plays an animation of every hero. The callback is called only once, when the animation of the leftmost hero ends.</summary>
    void PlayAll(Action<BattleJointSkillShowInHeroCell, int, Action?> play, Action end)
    {
        var cells = m_herocells.ToArray();
        for (var i = cells.Length - 1; i >= 0; i--) play(cells[i], i, i == 0 ? end : null);
    }

    void Clear()
    {
        m_herocells.ForEach(static cell => cell.Node.Destroy());
        m_herocells.Clear();
    }
}

[Template("BattleShow/JointHeroCell")]
public sealed partial class BattleJointSkillShowInHeroCell : WoxComponent
{
    [Node("rolepanel/groundSp")] UISprite groundSp;
    [Node("rolepanel/roletexpos/roletex")] Node roletex;

    public void SetHeroData(BaseData herodata)
    {
        groundSp.SpriteName = "rush_" + herodata.getValueInt32(AttrKeyDefine.ATTR_LOCATION_INDEX) switch { 1 => "tomato", 2 => "leaf", 3 => "ember", _ => "sky" };
        if (model_config.Instance.FindById(HeroUtil.getHeroResId(herodata)) is not { } model) return;
        roletex.GetOrAdd<SelfLoadTexTure>().LoadTeatureMat(PathManager.Instance.getHeroMat(model.role_path), null);
        BattleHeroSkillShowAction.Place(roletex, model.jointskill_off);
    }

    public void PlayInAction(int index, Action? inendcall) => Play(index, "", inendcall);
    public void PlayOutAction(int index, Action? outendcall) => Play(index, "_chu", outendcall);

    /// <summary>Plays an animation of the hero. Every second hero enters from below.</summary>
    void Play(int index, string end, Action? fincall) =>
        Node.GetOrAdd<QorPlayAnimtion>().PlayAndReset((index % 2 == 0 ? "JointHeroCell" : "JointHeroCell_2") + end, fincall);
}
