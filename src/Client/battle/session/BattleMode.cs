namespace Client;

/// <summary>
/// How a mode wants its battles prepared and left. Its manager hands it to <see cref="BattleManager.SetMode"/>; what it leaves out is as
/// usual: all of the player's heroes, free of charge, and home to the city.
/// </summary>
public class BattleMode
{
    // The line-up

    /// <summary>The servers offer a battle. A team that has to get there first opens its line-up later.</summary>
    public virtual void Offer(battle_before_info_s2c battle) => BattleManager.Instance.OpenBattlePrepareWnd(battle);

    public virtual string LineUpWnd => WndNameDefine.BATTLE_PREPARE_WND;
    public virtual string Title => "BATTLE_PREPARE_TITLE_CHOOSE";
    /// <summary>What the header counts beside the gold.</summary>
    public virtual int Resource => ResourceTypeDefine.PHYSICAL;
    /// <summary>The stamina that a battle costs; none where nothing is said about it.</summary>
    public virtual int? Price => null;

    // Who can go

    public virtual List<BattleheroStatusVo> Heroes => [.. HeroListManager.Instance.getAllHeroData().Select(static hero => new BattleheroStatusVo(hero))];
    /// <summary>Who was lent for this battle: they go, whoever else does.</summary>
    public virtual IEnumerable<BattleheroStatusVo> Guests => [];
    /// <summary>The heroes who fought last, by their places.</summary>
    public virtual IEnumerable<long> LastTeam => [];
    /// <summary>Without a last team the best are lined up.</summary>
    public virtual bool FillsUp => true;
    /// <summary>The heroes are out together: their moods count, and no infirmary is near.</summary>
    public virtual bool HasMoods => false;
    /// <summary>When a locked place of the team opens; nothing where only nobody came along for it.</summary>
    public virtual string PlaceOpens(int place) => "";
    /// <summary>What somebody is told who wants to look after the wounded here, if it is done elsewhere.</summary>
    public virtual string? HealingTip => null;
    /// <summary>What is different about health here, as a key; nothing where the wounds count that everybody sees.</summary>
    public virtual string Health => "";
    /// <summary>The heroes are copies: what keeps them busy at home does not count.</summary>
    public virtual bool HasCopies => false;
    /// <summary>What this battle does to somebody is over with it.</summary>
    public virtual bool HasNoConsequences => false;
    /// <summary>The few who are out need no order; the line-up tells how hard the stage is instead.</summary>
    public virtual bool ShowsDifficulty => false;
    public virtual BaseHeroWithStateChooseCell.BaseHeroWithStateChooseCellType HeroCell => BaseHeroWithStateChooseCell.BaseHeroWithStateChooseCellType.OtherBattle;

    /// <summary>Whether nothing keeps a hero from going.</summary>
    /// <param name="isTapped">The player wants him: he is offered a way out.</param>
    public virtual bool CanGo(BattleheroStatusVo hero, bool isTapped)
    {
        if (HasCopies || !ExploreManager.Instance.GetHeroIsInExplore(hero.p_heroid)) return true;
        if (isTapped) ExploreManager.Instance.ShowCallBackTip();
        return false;
    }

    /// <summary>The team goes into battle.</summary>
    public virtual void Remember(battle_location[] team) { }

    // Back from the line-up

    /// <summary>Asks the player something first, wherever he wants to go; the line-up stays.</summary>
    public virtual bool AsksBeforeBack() => false;

    /// <summary>To the mode's window, if it still stands below the line-up, even over the field of the last battle.</summary>
    /// <param name="close">Closes the line-up as other windows close.</param>
    public virtual void Back(Action close)
    {
        if (SceneManager.Instance.getIsInBattleScene() && !PopWindowManager.Instance.IsSceneCoveredByOther(LineUpWnd)) WorldManager.Instance.backToMainCity(true, BackCityFrom.NORMAL);
        close();
    }

    // The battle and its end

    /// <summary>What a lent hero hopes for on a level.</summary>
    public virtual IReadOnlyList<AdventureAssistTargetVo> HopesOn(int level) => [];

    /// <summary>A hero as he is after the battle; none when only the battle knows him.</summary>
    public virtual BaseData? HeroOf(long id) => HeroListManager.Instance.getHeroDataById(id);

    public virtual DialogArgs LeaveQuestion(Action leave)
    {
        // Whoever watches a battle again has nothing to lose.
        if (BattleManager.Instance.p_replayType != BattleManager.ReplayType.NULL) return new() { info = Text("BATTLE_REPLAY_EXIT_STR"), btnLeftFunc = _ => leave() };
        var question = Text("BATTLE_EXIT_TIP_STR");
        if (Price is > 0 and var paid) question += "\n" + Text("BATTLE_EXIT_PRICE_STR", paid);
        if (BattleManager.Instance.Rules.TakesTry) question += "\n" + Text("BATTLE_EXIT_TRY_STR");
        // Elsewhere he does not expect to find them as he has left them.
        if (BattleManager.Instance.Rules.FoesStayHurt) question += "\n" + Text("BATTLE_EXIT_FOES_STR");
        return new() { info = question, btnLeftFunc = _ => leave() };
    }

    /// <summary>The battle is over or was left, and the screen is clear.</summary>
    public virtual void Home(BattleReturn way) => WorldManager.Instance.showMainCity(false, BackCityFrom.NORMAL);
}

/// <summary>The battle with which the story begins: the player has not seen the city yet.</summary>
sealed class StoryBattle : BattleMode
{
    public override void Home(BattleReturn way) => WorldManager.Instance.showMainCity(true, BackCityFrom.NORMAL);
}
