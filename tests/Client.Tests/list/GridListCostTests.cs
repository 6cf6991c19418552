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
        // Turns off sounds and the notes of the test's cells, since their memory would be counted, too.
        GameInterface.p_soundmgr = null;
        foreach (var cell in list.GetAllCells()) ((Row)cell).Filled = null;
        var (finger, frame) = (new Vector2(600, 300), 0);
        World.Ui.Input.ReportPress(finger);
        Cost(20);
        Assert.Equal(Cost(0), Cost(20));
        Assert.True(At(list) > 0);

        // Returns the bytes that 307 frames allocate, including those of the world around the list.
        long Cost(int step)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var i = 0; i < 307; i++)
            {
                var way = ++frame * step % 400;
                World.Ui.Input.ReportMove(finger + new Vector2(0, way < 200 ? way : 400 - way));
                World.Step();
                World.Ui.Draw();
            }
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    }
}
