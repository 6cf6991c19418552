/*
 * Runs the fights of a group at its outposts, for real and simulated members. A real member's
 * request is checked in Challenge and offered as a stage; Team then supplies the usable heroes,
 * Begin checks the choice and takes the cost, and End records the outcome and returns the rewards.
 * Simulated members skip these steps: SimulateAttack picks a team and computes the fight at once.
 * Both paths meet in RecordResult, which changes the shared group state. Hero IDs depend on who is
 * looking, so teams must be compared through HeroForViewer with the fighter as the viewer.
 */
namespace StandIn;

/// <summary>The number of victories for which the role has been rewarded today.</summary>
[SavedAs("PaidMarks")]
public sealed class RewardedVictories
{
    [JsonPropertyName("Victories")] public int OwnVictories;
    /// <summary>Other members' victories in which the role's heroes fought.</summary>
    [JsonPropertyName("Thanks")] public int HelpedVictories;
}

/// <summary>The battles of groups. Each member can use copies of all members' heroes.</summary>
public sealed class UndertownFights(Game game) : IFeature, IBattleMode
{
    const int BattlegroundId = 3, TeamSize = 4, MaxPaidVictoriesPerDay = 3, MaxThanksPerDay = 6;
    const int Experience = 6, Essence = 36;
    const int EssenceFactorAtLastEntrance = 8;
    /// <summary>Each outpost has one ID for each entrance. The ID modulo this value is the number of the entrance.</summary>
    const int IdsPerOutpost = 10;

    public void Register(Routes on)
    {
        on.Msg<group_challenge_fight_c2s>(Challenge);
        on.Msg<group_challenge_battle_situation_c2s>(SendSituation);
        on.Msg<group_challenge_look_video_c2s>(Show);
    }

    public bool Handles(BattleType type) => type == BattleType.GROUP_CHALLENGE;

    /// <summary>
    /// Returns a member's hero as the viewer's client knows it. Heroes of other players get an ID that includes their owner's ID. Heroes of simulated
    /// players always have such an ID.
    /// </summary>
    internal static Combatant HeroForViewer(long viewer, GroupMember member, Combatant hero) =>
        hero.WithId(member.Role == viewer || hero.Owner() != 0 ? hero.Id : Combatant.IdOfCopy(member.Role, hero.Id));

    (Group Group, int Outpost) RequireOutpost(Role role, int outpost)
    {
        // The returned index is the outpost's position in group.Outposts, which is also its
        // position in each member's Results and VideoIds.
        var group = new UndertownGroups(game).RequireGroup(role);
        var index = Array.IndexOf(group.Outposts, outpost);
        Refusal.If(group.CurrentStage != GroupChallengeDefine.Stage.CHALLENGE || index < 0, Refusal.Failed);
        return (group, index);
    }

    void Challenge(Role role, group_challenge_fight_c2s ask)
    {
        var (group, outpost) = RequireOutpost(role, ask.outpostid);
        // A lost outpost can be tried again, but a won one cannot.
        Refusal.If(group.Find(role.Id)!.Results[outpost] == GroupLog.Won, Refusal.Failed);
        game.Get<Battles>().Offer(role, StageOf(ask.outpostid));
    }

    Stage StageOf(int outpost) => new()
    {
        Type = (int)BattleType.GROUP_CHALLENGE, InstanceId = BattlegroundId, Outpost = outpost, Level = outpost,
        Waves = [.. Stage.WavesOf(game.Table<battle_outpost_proto>().FindById(outpost)!).Reverse()],
    };

    public IEnumerable<Combatant> Team(Role role, Stage stage) =>
        new UndertownGroups(game).Of(role.Id)?.ActiveMembers.SelectMany(member => member.Heroes.Select(hero => HeroForViewer(role.Id, member, hero))) ?? [];

    public void Begin(Role role, Battle battle)
    {
        var (group, _) = RequireOutpost(role, battle.Stage.Outpost);
        // The team carries IDs as this role sees them, so each member's heroes are converted to
        // the same view before counting. The limit applies per member, including the role itself.
        Refusal.If(group.ActiveMembers.Any(member => battle.Team.Count(hero => OwnsHero(member, role.Id, hero)) > GroupChallengeDefine.GROUP_ONE_TEAM_SEND_MAX), Refusal.Failed);
        // The cost is taken only after the checks have passed, and is the same whether the battle
        // is then won or lost.
        role.Pay(ResourceTypeDefine.PHYSICAL, game.Table<group_challenge_entrance_proto>().FindById(group.Entrance)!.need_phy);
    }

    /// <summary>
    /// Ends a battle. If the group was disbanded during the battle, a victory still counts, and the player gets all rewards immediately.
    /// </summary>
    public BattleEnd End(Role role, Battle battle, BattleOutcome outcome)
    {
        var group = new UndertownGroups(game).Of(role.Id);
        // The index is also -1 if the role has meanwhile moved to a group that does not have this
        // outpost; the battle is then treated as if the group were gone.
        var outpost = group is null ? -1 : Array.IndexOf(group.Outposts, battle.Stage.Outpost);
        // For example, outpost ID 123 belongs to entrance 3, since 123 % 10 = 3.
        var entrance = battle.Stage.Outpost % IdsPerOutpost;
        // Must run before RecordResult, which marks the outpost as won; afterwards the victory
        // would look like a repeat and earn no marks. MarksFor also uses up one of the day's paid
        // victories, so it is called only for a victory that counts.
        var marks = outcome.IsWon && (outpost < 0 || group!.Find(role.Id)!.Results[outpost] != GroupLog.Won) ? MarksFor(role, entrance) : 0;
        if (outpost >= 0)
        {
            var member = group!.Find(role.Id)!;
            RecordResult(group, member, outpost, battle.Team, outcome);
            // Added before SendRecords, so that the record sent to the player already contains the
            // marks.
            member.UnclaimedMarks += marks;
            role.Send(new group_challenge_update_outpost_beaten_s2c(battle.Stage.Outpost, member.Results[outpost]));
            new UndertownGroups(game).SendRecords(group);
            // The marks now wait in the group record to be claimed. Clearing them here keeps them
            // out of the immediate rewards below, which would pay them twice.
            marks = 0;
        }
        if (!outcome.IsWon) return new BattleEnd(false, []);
        role.Report(PlayerAction.WonGroupFight);
        role.Won(HeroCellOpenType.FAVOR_TASK_CHALLENGE, [.. battle.Team.Where(static hero => hero.Owner() == 0).Select(static hero => hero.Id)]);
        var essence = entrance == GroupChallengeDefine.LastEntrance ? EssenceFactorAtLastEntrance * Essence : Essence;
        rw[] rewards = [new(ResourceTypeDefine.EXPRES, Experience, 0), new(ResourceTypeDefine.ESSENCE, essence, 0)];
        return new BattleEnd(true, marks > 0 ? [.. rewards, new(ResourceTypeDefine.GROUP_POINT, marks, 0)] : rewards);
    }

    static int MarksFor(Role role, int entrance)
    {
        var paid = role.Today<RewardedVictories>();
        // The first three victories of the day are paid. Later ones return 0 and leave the counter
        // at 3.
        if (paid.OwnVictories >= MaxPaidVictoriesPerDay) return 0;
        paid.OwnVictories++;
        return GroupChallengeDefine.MarksPerVictory(role.Game.Table<group_challenge_common_proto>(), entrance);
    }

    static bool OwnsHero(GroupMember member, long viewer, Combatant hero) => member.Heroes.Exists(own => HeroForViewer(viewer, member, own).Id == hero.Id);

    /// <summary>Saves the result of a battle. Rewards other members whose heroes helped to win.</summary>
    void RecordResult(Group group, GroupMember member, int outpost, IReadOnlyCollection<Combatant> team, BattleOutcome outcome)
    {
        // A victory is final: a later result neither replaces it nor records another video or
        // thanks helpers again.
        if (member.Results[outpost] == GroupLog.Won) return;
        member.Results[outpost] = outcome.IsWon ? GroupLog.Won : GroupLog.Lost;
        if (!outcome.IsWon) return;
        member.VideoIds[outpost] = GroupVideos.Of(game, group.Id).Keep(BattleRecord.Of(outcome));
        // Goes through all Members, not only the active ones, so heroes of members who have left
        // still get their victories counted, though their owners get no goodwill.
        foreach (var owner in group.Members)
        {
            // The team holds IDs as the fighter sees them, while HeroVictories uses the owner's
            // own IDs. Hence the match uses the converted ID and the count below the original one.
            var helped = owner.Heroes.Where(own => team.Any(hero => hero.Id == HeroForViewer(member.Role, owner, own).Id)).ToArray();
            foreach (var hero in helped) owner.HeroVictories[hero.Id] = owner.HeroVictories.GetValueOrDefault(hero.Id) + 1;
            if (helped.Length == 0 || owner == member || owner.HasLeft || BotPlayers.Is(owner.Role)) continue;
            var paid = game.Role(owner.Role).Today<RewardedVictories>();
            // Compares before incrementing: at 5 the owner still gets goodwill and the counter
            // becomes 6; at 6 there is none, though the counter goes on rising. One victory gives
            // at most one goodwill, however many heroes helped.
            if (paid.HelpedVictories++ < MaxThanksPerDay) owner.UnclaimedGoodwill++;
        }
    }

    /// <summary>Lets a simulated player attack an outpost, with at most two heroes of each member.</summary>
    internal void SimulateAttack(Group group, GroupMember bot, int outpost)
    {
        // True sorts after false, so descending order puts the attacker first. Its heroes thus
        // take the first places and win over duplicates from other members.
        var all = group.ActiveMembers.OrderByDescending(member => member == bot)
            .SelectMany(member => member.Heroes.Select(hero => HeroForViewer(bot.Role, member, hero)).OrderByDescending(Force).Take(GroupChallengeDefine.GROUP_ONE_TEAM_SEND_MAX));
        // Removes duplicates of the same Proto before taking four, so a later member's hero can
        // fill the freed place.
        Combatant[] team = [.. all.DistinctBy(static hero => hero.Proto).Take(TeamSize)];
        RecordResult(group, bot, outpost, team, new BattleSimulator(game).Fight(StageOf(group.Outposts[outpost]), team));
        if (bot.Results[outpost] == GroupLog.Won) return;
        // Reached only after a defeat. The simulated player attacks the same outpost again at its
        // next turn, and only its own heroes gain strength.
        foreach (var hero in bot.Heroes) hero.Strengthen(5, 4);

        static long Force(Combatant hero) => hero.Attributes.GetValueOrDefault(AttrKeyDefine.ATTR_FIGHTFORCE);
    }

    /// <summary>
    /// Includes members who have left, with their results. Before the fights start, Results is
    /// empty, so each member has an empty list.
    /// </summary>
    void SendSituation(Role role, group_challenge_battle_situation_c2s ask) => role.Send(new group_challenge_battle_situation_s2c(
        [.. new UndertownGroups(game).RequireGroup(role).Members.Select(member => new gc_battle_situation_member(game.Role(member.Role)
            .Display(), [.. member.Results.Zip(member.VideoIds, static (result, video) => new gc_battle_situation(result, video))]))]));

    void Show(Role role, group_challenge_look_video_c2s ask)
    {
        var group = new UndertownGroups(game).RequireGroup(role);
        // Only videos of the role's current group can be found, since GroupVideos.Of clears a
        // document that belongs to a different group.
        var record = GroupVideos.Of(game, group.Id).Records.GetValueOrDefault(ask.videoid) ?? throw new Refusal(Refusal.NotFound);
        role.Send(new group_challenge_video_s2c(record.ToWire()));
    }
}
