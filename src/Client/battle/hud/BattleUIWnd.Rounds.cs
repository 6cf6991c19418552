namespace Client;

// Shows the progress of the battle: the enemies of the next waves, and the banner of a new round.
public sealed partial class BattleUIWnd
{
    const int InfoWidth = 123;
    /// <summary>If the battle has at most this many rounds left, the banner of a new round also shows the maximum number of rounds.</summary>
    const int RoundsWithCountdown = 20;
    const int RoundSize = 60;
    const string DamageStartId = "10", DamageStepId = "11";

    [Node("BattleUINode/TopLeft/waveinfo")] Node m_monsterwaveinfo;
    [Node("BattleUINode/TopLeft/waveinfo/monsterleftnum")] Node m_monsterleftform;
    [Node("BattleUINode/TopLeft/waveinfo/monsterleftnum/numLb")] UILabel m_monsterleftLb;
    [Node("BattleUINode/TopLeft/waveinfo/bosstag")] Node m_bosstagform;
    [Node("BattleUINode/TopLeft/waveinfo/bosstag/bossLb")] UILabel m_bosstagLb;
    [Node("toppanel/roundchangenode")] Node m_roundchangenode;
    [Node("toppanel/roundchangenode/di1sp/damagechangenode")] Node m_damagechangenode;
    [Node("toppanel/roundchangenode/di1sp/damagechangenode/damageLb")] UILabel m_damagechangeLb;
    [Node("toppanel/roundchangenode/roundLb/msgcontent")] UIWidget m_roundContent;
    [Node("toppanel/roundchangenode/roundLbGo")] Node m_roundLbGo;

    RichTextView m_roundText = null!;
    QorPlayAnimtion m_roundchangeAnim = null!;

    void BuildRoundLine()
    {
        m_roundchangeAnim = m_roundchangenode.GetOrAdd<QorPlayAnimtion>();
        m_roundText = new RichTextView(m_roundContent, m_roundLbGo, null) { p_pivot = RichTextView.Pivot.Center, cellWidth = m_roundContent.Width };
        m_roundText.setStartPos(0, 0);
        m_roundchangenode.Active = false;
        m_roundchangenode.Add<BattleWordHider>();
        m_monsterleftform.OnClick(static () => Notify("BATTLE_FOES_AHEAD_STR", WaitingEnemyCount));
        m_bosstagform.OnClick(static () => Notify("BATTLE_BOSS_AHEAD_STR", Text(Battle.p_battledata.Boss?.namekey)));
    }

    static int WaitingEnemyCount => Battle.getTeamInfo(BattleDefine.BATTLE_TEAM_DEFENCE_INDEX)!.GetLeftSubstituteMembeNums();

    void UpdateWaveMonsterInfo()
    {
        m_monsterwaveinfo.Active = Battle.getIsPVEBattle;
        m_bosstagLb.Text = Text("BATTLE_WAVE_BOSS_STR");
        if (m_monsterwaveinfo.Active) onMonsterLeftSubstituteMemberChange();
    }

    public void onMonsterLeftSubstituteMemberChange()
    {
        m_monsterleftform.Active = WaitingEnemyCount > 0;
        m_monsterleftLb.Text = $"{WaitingEnemyCount}";
        m_bosstagform.Active = Battle.p_battledata.GetIsHadBossInAllWave() && !Battle.IsBoosBattle;
        var column = 0;
        foreach (var info in new[] { m_monsterleftform, m_bosstagform }.Where(static info => info.Active))
            info.LocalPosition = new Vector3(InfoWidth * column++, 0, 0);
    }

    /// <summary>Shows the banner of a new round. The battle waits until the banner has closed.</summary>
    public void OnBigRoundIn(Action? fincall)
    {
        m_roundchangenode.Active = true;
        m_roundText.setRichLine(getRoundRichLine());
        ShowDamageChange();
        m_roundchangeAnim.PlayAndReset("roundchangenode", () =>
        {
            m_roundchangenode.Active = false;
            ShowAutoUnavailable();
            fincall?.Invoke();
            m_commandUnitSetWnd.OnBigRoundIn();
            if (Battle.IsBoosBattle) m_bossUI.OnSetMonsterPreSkill();
        });
    }

    /// <summary>Shows by how much all damage has increased. In battles between players, it increases with each round from a certain round on.</summary>
    void ShowDamageChange()
    {
        var rounds = Battle.p_roundNum - MirrorValue(DamageStartId) + 1;
        m_damagechangenode.Active = Battle.getIsChangeDamageBattle() && rounds > 0;
        if (m_damagechangenode.Active) m_damagechangeLb.Text = Text("MIRROR_DAMAGE_ADD_STR", MirrorValue(DamageStepId) * rounds / 10);
    }

    static int MirrorValue(string id) => mirror_common_proto.Instance.Find(id)?.value ?? 0;

    /// <summary>Returns the text with the round's number. The number is in a larger font, and its position depends on the language.</summary>
    RichLine getRoundRichLine()
    {
        var round = Battle.p_currentWaveroundNum;
        var last = Battle.GetMaxBattleRound();
        var number = round >= last - RoundsWithCountdown ? Text("COMMON_FENHAO_STR", round, last) : round.ToString(CultureInfo.InvariantCulture);
        var (before, after) = SplitAtPlaceholder(localization.Instance.Find("BATTLE_ROUND_CHANGE_TIP")?.word ?? "");
        var line = new RichLine();
        Add(before, 0);
        Add(number, RoundSize);
        Add(after, 0);
        return line;

        void Add(string text, int size) => line.addLineItem(ChatInfoType.TEXT, text, ColorDefine.NEW_WHITE_HTML, null, false, size);
    }

    static (string Before, string After) SplitAtPlaceholder(string text)
    {
        var (open, close) = (text.IndexOf('{'), text.IndexOf('}'));
        return open < 0 || close < open ? (text, "") : (text[..open], text[(close + 1)..]);
    }

    // The goals of the loan hero (a hero whom the player has borrowed): a button with the number of goals that have been reached

    const int GoalCount = 4;

    [Node("BattleUINode/TopLeft/tipinfo/assistant")] Node m_assistantform;
    [Node("BattleUINode/TopLeft/tipinfo/assistant/chooseBtn")] Node m_assistantBtn;
    [Node("BattleUINode/TopLeft/tipinfo/assistant/chooseBtn/disp/numLb")] UILabel m_assistantLb;

    void BuildAssistant()
    {
        m_assistantBtn.OnClick(() =>
        {
            var position = m_assistantBtn.Position;
            PopWindowManager.Instance.open(WndNameDefine.BATTLE_ASSISTANT_TARGET_WND, [position.X, position.Y, position.Z]);
        });
        Subscribe(Event.ON_BATTLE_TARGET_CHANGE, type =>
        {
            if (Battle.GetAssistantController()?.GetCanStatisticsQuest(type) is null) return;
            m_assistantform.GetOrAdd<QorPlayAnimtion>().PlayAndReset("assistant");
            ShowAssistant();
        });
    }

    void ShowAssistant()
    {
        m_assistantform.Active = Battle.Rules.HasHelperGoals;
        if (!m_assistantform.Active || Battle.GetAssistantController() is not { } helper) return;
        m_assistantLb.Text = Text("COMMON_FENHAO_STR", helper.GetAssistantFinNum(), GoalCount);
    }
}
