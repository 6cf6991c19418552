using static Shared.BattleDefine;

namespace StandIn;

/// <summary>
/// The minigames of the exploration. Only the client knows the result of a game. The server therefore checks that each game is rewarded only once,
/// that the result does not arrive too early, and that the reward is not higher than the game allows.
/// </summary>
public sealed class ExplorationMinigames(Game game) : IFeature
{
    /// <summary>No player can finish a game faster.</summary>
    const int MinGameSeconds = 2;

    explore_section_env_protoItem Prizes => game.Table<explore_section_env_proto>().Find("1")!;

    public void Register(Routes on)
    {
        on.Msg<explore_mini_game_open_box_result_c2s>((role, ask) =>
            role.Send(new explore_mini_game_open_box_rewards_s2c(Pay(role, MINIGFAMETYPE.OPENBOX, IsWon(role, ask.result), Prizes.boxsucreward, Prizes.boxfailreward))));
        on.Msg<explore_mini_game_stone_fall_result_c2s>((role, ask) =>
            role.Send(new explore_mini_game_stone_fall_rewards_s2c(Pay(role, MINIGFAMETYPE.STONEFALL, HasSurvivedStones(role, ask.hp_permillage),
                VictoryRewards(ask.hp_permillage), Prizes.stonefailreward))));
        on.Msg<explore_mini_game_union_map_result_c2s>((role, ask) =>
            role.Send(new explore_mini_game_union_map_rewards_s2c(Pay(role, MINIGFAMETYPE.UNIONMAP, IsWon(role, ask.result), Prizes.unionsucreward, Prizes.unionfailreward))));
        on.Msg<explore_mini_game_open_box_quit_c2s>(static (role, _) => Quit(role, MINIGFAMETYPE.OPENBOX));
        on.Msg<explore_mini_game_stone_fall_quit_c2s>(static (role, _) => Quit(role, MINIGFAMETYPE.STONEFALL));
        on.Msg<explore_mini_game_union_map_quit_c2s>(static (role, _) => Quit(role, MINIGFAMETYPE.UNIONMAP));
    }

    public static void Meet(Run run)
    {
        run.Visit = SiteVisit.Game;
        run.Minigame = Game.Any(Enum.GetValues<MINIGFAMETYPE>());
        run.MinigameOfferTime = 0;
    }

    /// <summary>Offers a game. If the offer is repeated, keeps the time of the first one, since the client may already be playing.</summary>
    public static void Offer(Role role, Run run)
    {
        if (run.MinigameOfferTime == 0) run.MinigameOfferTime = role.Game.Now;
        role.Send(run.Minigame switch
        {
            MINIGFAMETYPE.OPENBOX => new explore_mini_game_open_box_s2c(),
            MINIGFAMETYPE.STONEFALL => new explore_mini_game_stone_fall_s2c(),
            _ => new explore_mini_game_union_map_s2c(),
        });
    }

    static void Quit(Role role, MINIGFAMETYPE type)
    {
        if (role.Journey.Run?.Minigame == type) ExplorationSites.End(role, SiteVisit.Game);
    }

    bool IsWon(Role role, byte result)
    {
        Refusal.If(!Enum.IsDefined((BATTLE_RESULT)result), Refusal.Failed);
        return result == (int)BATTLE_RESULT.WIN && CheckDuration(role, MinGameSeconds);
    }

    /// <summary>Refuses results that arrive before the player could have finished the game.</summary>
    bool CheckDuration(Role role, int seconds)
    {
        Refusal.If(game.Now - ExplorationSites.RequireVisit(role, SiteVisit.Game).MinigameOfferTime < seconds, Refusal.Failed);
        return true;
    }

    /// <summary>Refuses early results, since the stones fall for a fixed time.</summary>
    bool HasSurvivedStones(Role role, int left) =>
        left >= 0 && CheckDuration(role, game.Table<minigametype_proto>().FindById((int)MINIGFAMETYPE.STONEFALL)!.alltime);

    /// <summary>Includes a bonus for the remaining health.</summary>
    IEnumerable<IntegerList> VictoryRewards(int left)
    {
        Refusal.If(left > Units.PerMille, Refusal.Failed);
        return [.. Prizes.stonesucreward, .. Enumerable.Repeat(Prizes.stoneperreward, Math.Max(0, left * 10 / Units.PerMille)).SelectMany(static each => each)];
    }

    static rw[] Pay(Role role, MINIGFAMETYPE type, bool isWon, IEnumerable<IntegerList> won, IEnumerable<IntegerList> lost)
    {
        var run = ExplorationSites.RequireVisit(role, SiteVisit.Game);
        Refusal.If(run.Minigame != type, Refusal.NotFound);
        run.Visit = SiteVisit.None;
        if (isWon) role.Report(PlayerAction.WonMinigame);
        var rewards = RewardLists.Together(RewardLists.All(isWon ? won : lost));
        role.Win(rewards);
        return rewards;
    }
}
