using Client;
using Engine;
using static Client.WndNameDefine;

namespace StandIn.Tests;

public sealed class ArenaTouchTests : ServedBattleFixture
{
    static PopWindowManager Windows => PopWindowManager.Instance;
    static MirrorWnd Arena => (MirrorWnd)Windows.getWndByname(MIRROR_WND)!;

    void Tap(Func<Node?> find, string what)
    {
        SpinUntil(() => find() is { ActiveInHierarchy: true } && !LoadingManager.Instance.ActiveTypes.Any(), $"{what} is not there");
        World.Run(30);
        hand.Click(find()!);
    }

    Node? FindIn(string window, string path) => Windows.IsFullyOpen(window) ? Windows.getWndByname(window)!.Node.Find(path) : null;

    void OpenArena(int grade, int wins)
    {
        Change(role =>
        {
            role.State<ArenaProgress>().Grade = grade;
            role.State<ArenaProgress>().GradeWins = wins;
            role.State<ArenaProgress>().FightsLeft = 7;
            role.Send(new mirror_update_grade_s2c((byte)grade));
        });
        MirrorManager.Instance.OpenMirrorListWnd();
        SpinUntil(static () => Windows.IsFullyOpen(MIRROR_WND), "the arena does not open");
    }

    /// <param name="strength">The health and attack of the rival's heroes.</param>
    void FightFirstRival(int strength, Action? meanwhile = null)
    {
        Change(role =>
        {
            foreach (var hero in role.State<ArenaProgress>().Rivals[0].Team)
                (hero.Attributes[AttrKeyDefine.ATTR_HPMAX], hero.Attributes[AttrKeyDefine.ATTR_ATTACK]) = (strength, strength);
        });
        Tap(static () => Arena.Node.GetAll<MirrorRoleCell>().FirstOrDefault(static cell => cell.CanBeFought)?.Node.Child("bgtex"), "the first rival");
        Tap(() => FindIn(MIRROR_FIGHT_WND, "node/defendnode/fightBtn"), "the challenge");
        SpinUntil(static () => Windows.IsFullyOpen(BATTLE_PREPARE_WND), "the team selection did not open");
        SendTeam();
        SpinUntil(() => Session.IsInbattle, "no duel begins");
        meanwhile?.Invoke();
        var result = FightUntil(BATTLE_RESULT_WND);
        hand.Click(outsidePoint);
        SpinUntil(() => result.Child("secondnode").Active, "the result window does not show the team");
        World.Run(90);
        hand.Click(outsidePoint);
    }

    [Fact]
    public void Arena_victory_is_shown_gives_its_chest_and_leads_home()
    {
        OpenArena(grade: 3, wins: 5);
        FightFirstRival(1);
        SpinUntil(static () => Windows.IsFullyOpen(MIRROR_BOX_REWARD_WND), "the reward chest did not appear");
        Assert.Equal((6, 0.6f), (Arena.GetWinNum(), Arena.Node.Child("bottom/reward/progressbar").Get<UIProgressBar>()!.Value));
        Assert.Equal((1, 6), (Arena.Node.GetAll<MirrorRoleCell>().Count(static cell => cell.IsBeaten), MirrorManager.Instance.GetLeftAttackTimes()));
        World.Run(60);
        hand.Click(outsidePoint);
        SpinUntil(static () => !Windows.isOpen(MIRROR_BOX_REWARD_WND), "the reward chest did not close");

        // After a defeat there is no chest, and leaving the arena leads back to the city.
        FightFirstRival(30_000);
        SpinUntil(static () => Windows.IsFullyOpen(MIRROR_WND), "the arena did not open again");
        World.Run(60);
        Assert.False(Windows.isOpen(MIRROR_BOX_REWARD_WND));
        Arena.CloseWnd(true);
        SpinUntil(() => IsInCity, "the player did not return to the city");
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Player_who_lost_access_to_the_arena_returns_home_after_a_duel()
    {
        OpenArena(grade: 1, wins: 0);
        FightFirstRival(1, () => Change(static role => role[RoleKey.Level] = 13));
        SpinUntil(() => IsInCity, "the player did not return to the city");
    }
}
