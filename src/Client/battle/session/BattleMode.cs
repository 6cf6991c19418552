namespace Client;

/// <summary>
/// Defines how a game mode prepares and ends its battles. Each mode's manager registers one with <see cref="BattleManager.SetMode"/>. By default, all
/// of the player's heroes can take part, the battle is free, and the player returns to the city.
/// </summary>
public class BattleMode
{
    /// <summary>
    /// Opens the line-up for a battle that the servers offer. If the team has to travel to the battle first, the line-up opens later.
    /// </summary>
    public virtual void Offer(battle_before_info_s2c battle) => BattleManager.Instance.OpenBattlePrepareWnd(battle);

    public virtual string LineUpWnd => WndNameDefine.BATTLE_PREPARE_WND;
    public virtual string Title => "BATTLE_PREPARE_TITLE_CHOOSE";
    /// <summary>The resource that the header of the line-up window shows in addition to gold.</summary>
    public virtual int Resource => ResourceTypeDefine.PHYSICAL;
    /// <summary>The stamina that a battle costs. Null if the line-up window does not show a cost.</summary>
    public virtual int? Price => null;

    public virtual List<BattleheroStatusVo> Heroes => [.. HeroListManager.Instance.getAllHeroData().Select(static hero => new BattleheroStatusVo(hero))];
    /// <summary>The heroes whom the player has borrowed for this battle. They always take part.</summary>
    public virtual IEnumerable<BattleheroStatusVo> Guests => [];
    public virtual IEnumerable<long> LastTeam => [];
    /// <summary>Whether a battle with an unchanged team starts automatically after a countdown.</summary>
    public virtual bool StartsByItself => false;
    /// <summary>
    /// Whether the game adds the best available heroes if the player has no team from an earlier battle, or if some heroes of that team are missing.
    /// </summary>
    public virtual bool FillsTeam => true;
    /// <summary>Whether the heroes are on a journey together. In this case, their moods matter, and they cannot be sent to the infirmary.</summary>
    public virtual bool HasMoods => false;
    /// <summary>Returns a text that says when a locked position of the team becomes available. Empty if no text should be shown.</summary>
    public virtual string UnlockTextOf(int position) => "";
    /// <summary>
    /// The key of a message that says where heroes are healed. It is shown when the player adds a wounded hero to the team. Null if no message is
    /// needed.
    /// </summary>
    public virtual string? HealingTip => null;
    /// <summary>
    /// The key of a text about the heroes' health, for game modes in which it differs from their usual health. Empty for all others.
    /// </summary>
    public virtual string Health => "";
    /// <summary>Whether copies of the heroes fight, so that heroes who are busy elsewhere can take part as well.</summary>
    public virtual bool HasCopies => false;
    /// <summary>Whether wounds and ailments from this battle disappear when it ends.</summary>
    public virtual bool HasNoConsequences => false;
    /// <summary>
    /// Whether the line-up window shows the difficulty of every battle, and not only of dangerous ones. If true, the window also hides the button for
    /// sorting the heroes, which is only useful in game modes with many heroes.
    /// </summary>
    public virtual bool ShowsDifficulty => false;
    public virtual BaseHeroWithStateChooseCell.BaseHeroWithStateChooseCellType HeroCell => BaseHeroWithStateChooseCell.BaseHeroWithStateChooseCellType.OtherBattle;

    /// <summary>Whether a hero can take part.</summary>
    /// <param name="isTapped">Whether the player has clicked the hero. If something prevents the hero from going, the player is then offered a solution.</param>
    public virtual bool CanGo(BattleheroStatusVo hero, bool isTapped)
    {
        if (HasCopies || !ExploreManager.Instance.GetHeroIsInExplore(hero.p_heroid)) return true;
        if (isTapped) ExploreManager.Instance.ShowCallBackTip();
        return false;
    }

    /// <summary>Called when exploring heroes come home while the player chooses a team.</summary>
    public virtual void OnHeroesReturned() { }

    /// <summary>Called when the team goes into battle.</summary>
    public virtual void RememberTeam(battle_location[] team) { }

    /// <summary>Asks the player for confirmation if necessary. Returns whether it did so, in which case the line-up stays open.</summary>
    public virtual bool TryAskBeforeClosing() => false;

    /// <summary>
    /// Closes the line-up and goes back. If the player is still in the scene of the last battle and no other window covers this scene, the player
    /// returns to the city.
    /// </summary>
    /// <param name="close">The action that closes the line-up.</param>
    public virtual void Back(Action close)
    {
        if (SceneManager.Instance.getIsInBattleScene() && !PopWindowManager.Instance.IsSceneCoveredByOther(LineUpWnd))
            WorldManager.Instance.backToMainCity(true, BackCityFrom.NORMAL);
        close();
    }

    public virtual IReadOnlyList<AdventureAssistTargetVo> GoalsOf(int level) => [];

    /// <summary>Returns a hero's data after the battle. Null if the hero only exists in the battle.</summary>
    public virtual BaseData? HeroOf(long id) => HeroListManager.Instance.getHeroDataById(id);

    public virtual DialogArgs LeaveQuestion(Action leave)
    {
        // Does not warn about losses in a replay, since leaving a replay costs nothing.
        if (BattleManager.Instance.p_replayType != BattleManager.ReplayType.NULL)
            return new() { info = Text("BATTLE_REPLAY_EXIT_STR"), btnLeftFunc = _ => leave() };
        var question = Text("BATTLE_EXIT_TIP_STR");
        if (Price is > 0 and var paid) question += "\n" + Text("BATTLE_EXIT_PRICE_STR", paid);
        if (BattleManager.Instance.Rules.HasLimitedAttempts) question += "\n" + Text("BATTLE_EXIT_TRY_STR");
        // Warns the player that the enemies recover if the player leaves the battle. Players may not expect this, since enemies otherwise stay
        // wounded between the battles of these game modes.
        if (BattleManager.Instance.Rules.EnemiesStayWounded) question += "\n" + Text("BATTLE_EXIT_FOES_STR");
        return new() { info = question, btnLeftFunc = _ => leave() };
    }

    /// <summary>
    /// Takes the player from the battle to the next place, by default the city. Called when the player leaves a battle, finished or not, after all
    /// windows have been closed.
    /// </summary>
    public virtual void Leave(BattleReturn result) => WorldManager.Instance.showMainCity(false, BackCityFrom.NORMAL);
}

/// <summary>The prologue battle, after which the player sees the city for the first time.</summary>
sealed class StoryBattle : BattleMode
{
    public override void Leave(BattleReturn result) => WorldManager.Instance.showMainCity(true, BackCityFrom.NORMAL);
}

/// <summary>A battle for which the servers send copies of the heroes. Heroes who are busy elsewhere can therefore take part as well.</summary>
class CopyBattle : BattleMode
{
    List<BattleheroStatusVo> offeredHeroes = [];

    public override void Offer(battle_before_info_s2c battle)
    {
        offeredHeroes = [.. battle.heros_range.Select(static hero => new BattleheroStatusVo(hero))];
        base.Offer(battle);
    }

    public override List<BattleheroStatusVo> Heroes => [.. offeredHeroes];
    public override bool HasCopies => true;
    public override bool HasNoConsequences => true;
    /// <summary>
    /// The type of the heroes' cells in the line-up window. Cells of this type mark defeated heroes, but not busy ones, because busy heroes can take
    /// part.
    /// </summary>
    public override BaseHeroWithStateChooseCell.BaseHeroWithStateChooseCellType HeroCell => BaseHeroWithStateChooseCell.BaseHeroWithStateChooseCellType.ExploreBattle;
    public override BaseData? HeroOf(long id) => offeredHeroes.Find(hero => hero.p_heroid == id)?.p_herodata;
}
