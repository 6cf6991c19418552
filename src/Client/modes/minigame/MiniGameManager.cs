namespace Client;

/// <summary>
/// Manages the small games. For games in exploration levels, the server makes the offer, receives the result and pays the reward. The two game
/// machines in the town pay no rewards.
/// </summary>
public sealed partial class MiniGameManager : BaseManager<MiniGameManager>
{
    public MiniGameManager()
    {
        regist<OpenBoxGameWnd>(WndNameDefine.OPENBOXGAME_WND);
        regist<UnionMapWnd>(WndNameDefine.UNIONMAP_WND);
        regist<PreviewWnd>(WndNameDefine.PREVIEW_WND);
        regist<MiniGameWnd>(WndNameDefine.MINIGAME_WND);
        regist<FlappyBirdWnd>(WndNameDefine.FLAPPYBIRD_WND);
        regist<FallManWnd>(WndNameDefine.FALLMAN_WND);
    }

    // The server may offer a game while the team is still moving to the game's site. The offer is shown when the team has arrived there.
    public void recv_explore_mini_game_open_box_s2c(explore_mini_game_open_box_s2c msg) => OfferOnArrival(msg);
    public void recv_explore_mini_game_stone_fall_s2c(explore_mini_game_stone_fall_s2c msg) => OfferOnArrival(msg);
    public void recv_explore_mini_game_union_map_s2c(explore_mini_game_union_map_s2c msg) => OfferOnArrival(msg);

    public void recv_explore_mini_game_open_box_rewards_s2c(explore_mini_game_open_box_rewards_s2c msg) => ShowRewards(msg.rewards);
    public void recv_explore_mini_game_stone_fall_rewards_s2c(explore_mini_game_stone_fall_rewards_s2c msg) => ShowRewards(msg.rewards);
    public void recv_explore_mini_game_union_map_rewards_s2c(explore_mini_game_union_map_rewards_s2c msg) => ShowRewards(msg.rewards);

    static void OfferOnArrival(base_message offer) => ExploreManager.Instance.OnReciveExploreEnterSite(ExploreDefine.EnterSiteActionType.GAME, offer);
    static void ShowRewards(rw[] rewards) => ItemManager.Instance.ShowRewards(rewards);

    /// <summary>Opens the introduction of a game that the server has offered. Called when the team has arrived at the game's site.</summary>
    public void Offer(base_message offer) => Open(WndNameDefine.MINIGAME_WND, offer switch
    {
        explore_mini_game_open_box_s2c => MINIGFAMETYPE.OPENBOX,
        explore_mini_game_stone_fall_s2c => MINIGFAMETYPE.STONEFALL,
        _ => MINIGFAMETYPE.UNIONMAP,
    });

    public void OpenWnd(MINIGFAMETYPE type)
    {
        switch (type)
        {
            case MINIGFAMETYPE.STONEFALL: OpenStoneGame(); break;
            case MINIGFAMETYPE.OPENBOX: OpenOpenBoxGame(); break;
            default: OpenUnionGame(); break;
        }
    }

    public void OpenOpenBoxGame() => Open(WndNameDefine.OPENBOXGAME_WND, RandomRow(openboxgame_proto.Instance._table).id);
    public void OpenStoneGame() => Open(WndNameDefine.STONEFALL_WND, 1);
    public void OpenUnionGame() => Open(WndNameDefine.UNIONMAP_WND, RandomRow(unionmap_proto.Instance._table).id);

    /// <summary>Notifies the server that the player skips the game.</summary>
    public void CloseWnd(MINIGFAMETYPE type)
    {
        switch (type)
        {
            case MINIGFAMETYPE.STONEFALL: send_explore_mini_game_stone_fall_quit_c2s(); break;
            case MINIGFAMETYPE.OPENBOX: send_explore_mini_game_open_box_quit_c2s(); break;
            default: send_explore_mini_game_union_map_quit_c2s(); break;
        }
    }

    static void Open(string window, object argument) => PopWindowManager.Instance.open(window, [argument]);
    static T RandomRow<T>(IReadOnlyList<T> rows) => rows[Random.Shared.Next(rows.Count)];
}
