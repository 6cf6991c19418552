namespace Client;

/// <summary>
/// Plays full-screen animations: the cut-ins that announce a hero's skill, the joint skill of all heroes, and tips. Each animation is loaded on its
/// first use. The callback is called at the end of the animation, or immediately if the animation cannot be loaded.
/// </summary>
public sealed class BattleHeroSkillShow : WoxComponent
{
    const string Folder = "Prefabs/UI/Battle/BattleShow/";
    const int SmallShow = 2, BigShow = 3;

    /// <summary>An animation and its template. While the template is loading, requests to play the animation wait.</summary>
    sealed class Stage<T>(string name) where T : Component, new()
    {
        public readonly AsyncTemplate Template = new($"{Folder}{name}.prefab");
        public T? Show;

        public void Use(Node anchor, Action<T> play, Action? fincall) => Template.Use(template =>
        {
            if (template is null)
            {
                fincall?.Invoke();
                return;
            }
            Show ??= template.Create(anchor).GetOrAdd<T>();
            play(Show);
        });

        public void Clear()
        {
            Show?.Node.Destroy();
            Show = null;
        }
    }

    readonly Stage<BattleHeroSkillShowAction> m_showAction = new("BattleSkillTip");
    readonly Stage<BattleHeroSkillSmallShowAction> m_smallshowAction = new("BattleSkillSmallTip");
    readonly Stage<BattleItemEffectTip> m_itemeffectTip = new("BattleItemEffectTip");
    readonly Stage<BattleJointSkillShowInAction> m_jointskillshowInAction = new("BattleJointSkillShowInAction");
    readonly Stage<BattleJointSkillShowPreAction> m_jointskillshowPreAction = new("BattleJointSkillShowPreAction");
    readonly Stage<BattleJointSkillChoose> m_jointskillchoose = new("BattleJointSkillChoose");
    readonly Stage<BattleBreakSchemeTip> m_breakSchemeTip = new("BattleBreakThroughTip");

    Node m_middlepos = null!, m_leftangerpos = null!, m_rightangerpos = null!;
    BattleJointSkillShowBackAction m_jointsowbackAction = null!;

    public void init()
    {
        if (m_middlepos is not null) return;
        m_middlepos = Node.Child("ItemEffectnode");
        m_leftangerpos = Node.Child("leftangerpos");
        m_rightangerpos = Node.Child("rightangerpos");
        m_jointsowbackAction = Node.Child("JointChangeBack").GetOrAdd<BattleJointSkillShowBackAction>();
    }

    /// <summary>
    /// Plays the cut-in of a skill: a large one for skills that use three beads, and a small one for skills that use two beads. Skills that use one
    /// bead have no cut-in.
    /// </summary>
    public void showHeroSkillTip(int skillid, BaseData roledata, BattleCore.Faction teamfaction, Action? fincall)
    {
        switch (active_skill_proto.Instance.FindById(skillid)?.skillindex)
        {
            case BigShow:
                m_showAction.Use(Node, show =>
                {
                    MoveTo(show.Node, Node);
                    show.showHeroSkillTip(skillid, roledata, fincall);
                }, fincall);
                break;
            case SmallShow:
                m_smallshowAction.Use(m_leftangerpos, show =>
                {
                    MoveTo(show.Node, teamfaction == BattleCore.Faction.ATTACK ? m_leftangerpos : m_rightangerpos);
                    show.showHeroSkillTip(roledata, teamfaction, fincall);
                }, fincall);
                break;
            default:
                fincall?.Invoke();
                break;
        }
    }

    static void MoveTo(Node node, Node parent)
    {
        UIUtils.ChangeNodeParent(node, parent);
        node.LocalPosition = Vector3.Zero;
    }

    public void ShowItemEffectTip(int stuffId, Action? fincall) => m_itemeffectTip.Use(m_middlepos, show => show.ShowItemEffetcTip(stuffId, fincall), fincall);

    public void PlayBreakSchemeTip(Action? fincall) => m_breakSchemeTip.Use(m_middlepos, show => show.ShowBreakSchemeTip(fincall), fincall);

    public void PlayJointSkillInAction(int teamindex, Action? inactioncall, Action? fincall)
    {
        m_jointskillshowInAction.Use(m_middlepos, show => show.PlayJointInAction(teamindex, inactioncall, fincall), Both);

        void Both()
        {
            inactioncall?.Invoke();
            fincall?.Invoke();
        }
    }

    public void PlayJointSkillPreAction(int teamindex, Action? fincall) =>
        m_jointskillshowPreAction.Use(m_middlepos, show => show.PlayJointInAction(teamindex, fincall), fincall);

    public void StopJointSkill() => m_jointskillshowPreAction.Show?.Cut();

    public void PlayJointSkillEndToChangeScreen(Action? fincall) => m_jointsowbackAction.PlayJointEndAction(fincall);

    /// <param name="fincall">Receives whether to cast the joint skill.</param>
    public void PlayJointSkillChoose(int teamindex, Action<bool> fincall) => m_jointskillchoose.Use(m_middlepos, show => show.PlayJointSkillChoose(teamindex, isCast =>
    {
        RemoveSkillChoosed();
        fincall(isCast);
    }), () => fincall(true));

    public void RemoveSkillChoosed() => m_jointskillchoose.Clear();

    protected override void onDestroyed()
    {
        foreach (var template in new[]
        {
            m_showAction.Template, m_smallshowAction.Template, m_itemeffectTip.Template, m_jointskillshowInAction.Template, m_jointskillshowPreAction.Template,
            m_jointskillchoose.Template, m_breakSchemeTip.Template,
        }) template.Release();
    }
}
