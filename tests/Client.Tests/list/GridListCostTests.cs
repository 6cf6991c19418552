using System.Numerics;
using Engine;

namespace Client.Tests.Lists;

public class GridListCostTests : ListFixture
{
    [Fact]
    public void Dragged_list_allocates_no_memory()
    {
        var list = Make(made => made.colNum = 5);
        list.SetData(Numbers(10000));
        // Turns off sounds and the list of filled rows. Both allocate memory, which would distort the result.
        GameInterface.p_soundmgr = null;
        foreach (var cell in list.GetAllCells()) ((Row)cell).FilledIndexes = null;
        var (finger, frame) = (new Vector2(600, 300), 0);
        World.Ui.Input.ReportPress(finger);
        Cost(20);
        Assert.Equal(Cost(0), Cost(20));
        Assert.True(At(list) > 0);

        // Returns how many bytes the list and the rest of the world allocate within a few seconds.
        long Cost(int step)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var i = 0; i < 307; i++)
            {
                var drag = ++frame * step % 400;
                World.Ui.Input.ReportMove(finger + new Vector2(0, drag < 200 ? drag : 400 - drag));
                World.Step();
                World.Ui.Draw();
            }
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    }
}
