namespace StandIn.Tests;

// The Lamp Pass, an event with tasks and levels. The bot claims the rewards of finished tasks and of the levels that it has reached.
sealed partial class PlayerBot
{
    sealed class Lamplighting : IHabit
    {
        public async Task Arrive(PlayerBot player)
        {
            if (!player.WithRole(static role => SeasonalEvents.HasJoined(role, role.Game.Get<LampPass>()))) return;
            foreach (var index in player.WithRole(static role => FinishedTasks(role, LampPass.Of(role).Tasks)))
                await player.Ask(new linkage_recv_day_quest_rewards_c2s(index));
            foreach (var (chapter, index) in player.WithRole(static role => LampPass.Of(role).ChapterTasks.SelectMany(chapter => FinishedTasks(role, chapter.Value).Select(index => (chapter.Key, index))).ToArray()))
                await player.Ask(new linkage_recv_step_quest_rewards_c2s((byte)chapter, index));
            foreach (var level in player.WithRole(static role => Enumerable.Range(1, LampPass.Of(role).Level).Except(LampPass.Of(role).ClaimedFreeLevels).ToArray()))
                await player.Ask(new linkage_recv_normal_level_c2s(level));
        }

        static byte[] FinishedTasks(Role role, List<TaskRecord> tasks) =>
            [.. tasks.Index().Where(each => !each.Item.IsClaimed && role.IsDone(each.Item)).Select(static each => (byte)(each.Index + 1))];
    }
}
