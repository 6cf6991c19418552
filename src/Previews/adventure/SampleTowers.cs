using Engine;

namespace StandIn;

/// <summary>Prepares the towers for the player of <see cref="SampleLogin"/>: some floors are passed, and there are two loan heroes.</summary>
public sealed class SampleTowers : IWindowSetup
{
    const int Mill = 1, Floor = 104;

    /// <summary>The function that opens each window, by the window's name.</summary>
    static readonly Dictionary<string, Action> openers = new()
    {
        [ADVENTURE_ENTER_WND] = static () => PopWindowManager.Instance.open(ADVENTURE_ENTER_WND),
        [ADVENTURE_WND] = static () => AdventureManager.Instance.OpenAdventure(Mill),
        [ADVENTURE_HISTORY_WND] = static () => AdventureManager.Instance.send_adventure_query_lineup_c2s(Floor),
        [ADVENTURE_ASSISTANT_WND] = static () => AdventureManager.Instance.DoShowAssistInfoWnd(Mill, 0),
        [ADVENTURE_ASSISTANT_APPEAR_WND] = static () => PopWindowManager.Instance.open(ADVENTURE_ASSISTANT_APPEAR_WND, [Floor - 1]),
        [ADVENTURE_ASSISTANT_TARGET_WND] = static () => AdventureManager.Instance.send_adventure_assist_fight_c2s(Floor - 1),
        [BATTLE_ASSISTANT_TARGET_WND] = static () => AdventureManager.Instance.send_adventure_assist_fight_c2s(Floor - 1),
    };

    readonly SampleBattle battle = new();

    public bool CanOpen(string window) => openers.ContainsKey(window);

    public void Prepare(Role role) => SetProgress(role);

    /// <summary>Marks three floors of the first tower as passed, and lends the player two heroes.</summary>
    public static void SetProgress(Role role)
    {
        var record = role.State<TowerRecord>();
        if (record.LastPassedFloors.ContainsKey(Mill)) return;
        record.LastPassedFloors[Mill] = Floor - 1;
        record.ClaimedFloors.AddRange([101, 102]);
        var towers = role.Game.Get<Towers>();
        foreach (var floor in (int[])[102, 103]) towers.SendHelper(role, Towers.FloorRow(role, floor));
        var first = record.LoanHeroes[0];
        first.Fights = 1;
        first.ReachedGoalIds = [first.GoalIds[0]];
        first.GiftCount = 1;
    }

    public void Open(StandInHost host, string window, string arguments) => openers[window]();

    /// <summary>Opens the windows with a loan hero's goals, before the fight and during it. The others open automatically.</summary>
    public bool Advance(string window, string arguments)
    {
        var windows = PopWindowManager.Instance;
        if (windows.isOpen(window)) return windows.IsFullyOpen(window);
        if (window == BATTLE_ASSISTANT_TARGET_WND && battle.Advance("battle", ""))
            new Hand(World.Current).Click(UIManager.Instance.mainUILayer!.FindDescendant("assistant")!.Child("chooseBtn"));
        if (!windows.IsFullyOpen(BATTLE_PREPARE_WND) || NetWorkManager.Instance.IsWaiting) return false;
        var helper = AdventureManager.Instance.GetAssistDataById(Floor - 1)!;
        if (window == ADVENTURE_ASSISTANT_TARGET_WND) windows.open(window, [helper, System.Numerics.Vector3.Zero]);
        else if (window == BATTLE_ASSISTANT_TARGET_WND) BattleManager.Instance.send_battle_start_c2s([new battle_location(1, helper.p_assist_id)], 0);
        return false;
    }
}
