using static Shared.AttrKeyDefine;

namespace Client.Tests.Exploration;

/// <summary>Sets a player's progress, as the server would send it.</summary>
static class Standing
{
    /// <param name="level">The player's level.</param>
    /// <param name="done">How many levels were won at each difficulty.</param>
    /// <param name="isRewarded">Whether the rewards of finished chapters were claimed.</param>
    public static void At(int level, int[] done, bool isRewarded = true, int lastLevel = 0)
    {
        MainCharManager.Instance.initBaseData(new o { attrs = [Attr(ATTR_LEVEL, (short)level), Attr(ATTR_NAME, "Ida"), Attr(ATTR_SELF_GOLD, 248_310), Attr(ATTR_SELF_PHYSICAL, 86)] });
        var quests = new List<explore_chapter_quest>();
        var passed = new List<explore_section_pass_data>();
        var finished = new List<int>();
        var current = new List<q>();
        foreach (var (road, count) in done.Index())
        {
            var left = count;
            foreach (var chapter in explore_chapter_proto.Instance._table.OrderBy(static row => row.index))
            {
                var task = 0;
                foreach (var id in chapter.tasks[road].list)
                {
                    var row = quest_proto.Instance.FindById(id)!;
                    var isLevel = row.desType == (int)TaskDefine.TaskType.EXPLORE_SETION;
                    if (isLevel && left == 0)
                    {
                        task = id;
                        break;
                    }
                    finished.Add(id);
                    if (!isLevel) continue;
                    left--;
                    passed.Add(new explore_section_pass_data(row.param[0], 1));
                }
                quests.Add(new explore_chapter_quest(chapter.Number, (byte)(road + 1), task, (byte)(task == 0 && isRewarded ? 1 : 0)));
                if (task == 0) continue;
                current.Add(new q(task, 0, (int)TASK_STATE.UNFINISH, 0));
                break;
            }
        }
        TaskManager.Instance.recv_quest_init_s2c(new quest_init_s2c([.. current], [.. finished]));
        ExploreManager.Instance.recv_explore_init_s2c(new explore_init_s2c([.. quests], 0, [.. passed], [], [], lastLevel));
    }

    public static void Set(int key, object value) => MainCharManager.Instance.UpdateBaseData([Attr(key, value)]);

    static kvobject Attr(int key, object value) => new() { key = (uint)key, value = value };
}
