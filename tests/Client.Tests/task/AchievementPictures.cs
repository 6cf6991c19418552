using Client.Tests.Windows;
using Pictures;

namespace Client.Tests.Tasks;

public sealed class AchievementPictures : ContentFixture
{
    [Theory]
    [InlineData(401101, 0)]
    [InlineData(402901, 3)]
    [InlineData(404406, 26)]
    public void Screenshot_of_claimable_achievements(int achievement, int page) => PictureTest.Run(() =>
    {
        World.Enter();
        using var screen = PictureTest.Open(World);
        var all = quest_proto.Instance._table.Where(static row => row.type == (int)TASK_TYPE.ACHIEVEMENT).Select(static row => row.Number);
        TaskManager.Instance.recv_quest_init_s2c(new quest_init_s2c([.. all.Select(static id => new q(id, id % 100 * 7, id % 100 == 3 ? 1 : id % 100 == 4 ? 2 : 3, 0))], []));
        MainCharManager.Instance.getMainCharData().init(AttrKeyDefine.ATTR_SELF_ACHIEVE_POINT, 4060);
        PopWindowManager.Instance.open(WndNameDefine.ACHIEVE_WND, [achievement]);
        screen.Run(60);
        PopWindowManager.Instance.getWndByname(WndNameDefine.ACHIEVE_WND)!.Node.GetAll<QorGridList>().Single().DirectToIndex(page + 1);
        screen.Run(10, PictureTest.FileOf($"achievements-{page}"));
    });
}
