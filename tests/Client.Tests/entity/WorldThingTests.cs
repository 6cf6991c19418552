/*
 * Runs three separate parts of the world without a window: the order state machine, guide lines on
 * the map, and animated creatures. Callbacks add words to a list of events, and comparing the
 * whole list checks both their order and that none came twice. Where loading matters, assets are
 * held back, so that calls made before and after their arrival can be told apart. The map and
 * creature tests end by checking that disposal gives back what was taken.
 */
using System.Numerics;
using Engine;

namespace Client.Tests.Entity;

/// <summary>Tests lines on the ground, crowds, and the state machine that carries out orders.</summary>
public sealed class WorldThingTests : ModelFixture
{
    [Fact]
    public void Latest_order_runs_first_and_can_trigger_the_next_state()
    {
        var (machine, events) = (new BaseStatuMachine(), new List<string>());
        BaseFsmOrder[] waiting = [new MissOrder(), new BeGuardOrder(), new MissOrder()];
        machine.registProc(1, order =>
        {
            events.Add($"1 {order.OrderType}");
            if (order is BattleEndOrder) Array.ForEach(waiting, machine.proc);
            return order is BeGuardOrder ? 2 : BaseStatuMachine.STATU_NULL;
        }, null, null);
        // State 2 is registered in two calls. The nulls in the second don't erase the delegates
        // from the first, as the expected events contain output from all three.
        machine.registProc(2, null, (order, last) => events.Add($"2 after {last}"), _ => events.Add("begun"));
        machine.registProc(2, order => { events.Add($"2 {order.OrderType}"); return 2; }, null, null);
        machine.initStatu(2, new MissOrder());
        machine.initStatu(1, null);
        machine.proc(new BattleEndOrder());
        // Types 14, 10 and 12 are BattleEndOrder, MissOrder and BeGuardOrder. BeGuardOrder returns
        // 2, so state 2 is entered from 1 and handles the remaining MissOrder. Its handler returns
        // 2 again, which counts as a new entry: "2 after 2". STATU_NULL keeps the current state.
        Assert.Equal(["begun", "1 14", "1 10", "1 12", "2 after 1", "2 10", "2 after 2"], events);
    }

    [Fact]
    public void Map_line_leads_to_its_ring_and_follows_its_start()
    {
        Assets.IsHoldingBack = true;
        var line = MapLineManager.Instance.createMapLine(7, new Vector3(9, 0, 9), new Vector3(5, 0, 5));
        // Moves the start from (9, 0, 9) to (1, 0, 1) before the assets arrive. The line must be
        // built from the newer value.
        line.SetData(7, new Vector3(1, 0, 1), new Vector3(5, 0, 5));
        Assert.False(line.getIsReady());
        Assets.Deliver();
        Assert.True(line.getIsReady());
        var (mesh, ring) = (World.RootNodes.Single(node => node.Name == "MapLine").Child("MapLine").Get<MeshView>()!.Mesh!, World.RootNodes.Single(node => node.Name == "yindaoguangquan"));
        // The ring lies at the end point, raised by 0.03. The first two vertices are the two edges
        // of the line, so their mean is its start.
        Assert.Equal((new Vector3(5, 0.03f, 5), new Vector3(1, 0, 1)), (ring.Position, (mesh.Vertices[0].Position + mesh.Vertices[1].Position) / 2));
        MapLineManager.Instance.disposeAll();
        World.Step();
        Assert.Equal((0, false), (MapLineManager.Instance.getAllMapLine().Count, ring.Exists()));
        Assert.DoesNotContain(Assets.Held, held => held.Contains("MapLine") || held.Contains("yindao"));
    }

    [Fact]
    public void Small_creature_repeats_its_action_and_reports_only_the_first_end()
    {
        const int Shambler = 210001;
        var (creature, events) = (new AnimMapSampleCreature(Shambler), new List<string>());
        Assets.IsHoldingBack = true;
        creature.CreateAnimCreature(() => events.Add("there"));
        // With no model yet, the action's callback runs at once instead of waiting. The action
        // isn't kept either: after loading, the creature is idle.
        creature.SetAction("walk", () => events.Add("at once"));
        Assets.Deliver();
        World.Run(3);
        Assert.Equal(["at once", "there"], events);
        Assert.True(creature.IsAction("idle"));
        // Replacing "walk" drops its callback. The unknown action is ignored and doesn't disturb
        // "attack", whose callback comes once although 90 frames let it repeat.
        creature.SetAction("walk", () => events.Add("never"));
        creature.SetAction("attack", () => events.Add("struck"));
        creature.SetAction("nonsense", () => events.Add("never"));
        var bone = creature.p_Model!.p_BoneRoot!;
        var poses = new HashSet<Vector3>();
        for (var i = 0; i < 90; i++)
        {
            World.Step();
            poses.Add(bone.LocalPosition);
        }
        Assert.Equal(["at once", "there", "struck"], events);
        Assert.True(poses.Count > 5);

        // Destroyed while its assets are still held back, so the later delivery must not call its
        // callback. The count of events stays at 3.
        var removed = new AnimMapSampleCreature(Shambler);
        removed.CreateAnimCreature(() => events.Add("never"));
        removed.ToDestroy();
        creature.ToDestroy();
        Assets.IsHoldingBack = false;
        Assets.Deliver();
        World.Run(3);
        Assert.Equal(3, events.Count);

        var crowd = new AnimMapCreature(Shambler);
        crowd.CreateAnimCreature(null);
        World.Run(3);
        Assert.Single(AnimationInstancingManager.Instance.GetAllVertexCache());
        crowd.ToDestroy();
        Assert.Empty(AnimationInstancingManager.Instance.GetAllVertexCache());
    }
}
