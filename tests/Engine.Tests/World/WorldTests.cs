using System.Collections;

namespace Engine.Tests;

public sealed class WorldTests : IDisposable
{
    readonly World world = new();
    readonly List<string> events = Recorder.Shared = [];

    public void Dispose() => world.Dispose();

    Recorder AddRecorder(string name, Node? parent = null, bool active = true) =>
        new Node(name, parent, active, world).Add(new Recorder { Name = name });

    List<string> EventsDuring(Action action)
    {
        events.Clear();
        action();
        return [.. events];
    }

    [Fact]
    public void OtherThreadsHaveNoCurrentWorld()
    {
        Exception? fault = null;
        var helper = new Thread(() => fault = Xunit.Record.Exception(() => World.Current));
        helper.Start();
        helper.Join();
        Assert.IsType<InvalidOperationException>(fault);
        Assert.Same(world, World.Current);
    }

    [Fact]
    public void AFrameRunsItsStepsInOrderAndEachStepByCreation()
    {
        world.Input += () => events.Add("input");
        world.CollisionCheck += () => events.Add("contacts");
        world.Draw += () => events.Add("draw");
        var first = AddRecorder("a");
        AddRecorder("b");
        first.StartCoroutine(Tick());
        first.Also = hook => { if (hook == "update") first.Node.Destroy(); };

        var frame = EventsDuring(world.Step);

        Assert.Equal(
        [
            "input", "a start", "b start", "contacts", "a update", "b update", "routine", "a animate", "b animate",
            "a late", "b late", "draw", "a disable", "a destroy",
        ], frame);

        IEnumerator Tick()
        {
            yield return null;
            events.Add("routine");
        }
    }

    [Fact]
    public void AddedComponentIsCreatedAtOnceAndRunsWhileActive()
    {
        var parent = new Node("parent", active: false, world: world);
        Assert.Equal(["child create"], EventsDuring(() => AddRecorder("child", parent)));
        Assert.Empty(EventsDuring(world.Step));

        Assert.Equal(["child enable"], EventsDuring(() => parent.Active = true));
        Assert.Equal(["child disable"], EventsDuring(() => parent.Active = false));
        Assert.Empty(EventsDuring(world.Step));
        Assert.Equal(["child enable"], EventsDuring(() => parent.Active = true));
        Assert.Equal(["child start", "child update", "child animate", "child late"], EventsDuring(world.Step));
    }

    [Fact]
    public void ClonedComponentsAreOnlyCreatedWhenShownOrRequested()
    {
        var hidden = new Node("hidden", active: false, world: world);
        var original = AddRecorder("cell", new Node("shelf", active: false, world: world)).Node;
        Node[] copies = [];
        Assert.Empty(EventsDuring(() => copies = [original.Clone(hidden), original.Clone(hidden)]));
        Assert.Equal(["cell create"], EventsDuring(() => copies[1].GetOrAdd<Recorder>()));

        Assert.Equal(["cell create", "cell enable", "cell enable"], EventsDuring(() => hidden.Active = true));
        Assert.Equal(["cell disable", "cell destroy", "cell disable", "cell destroy"], EventsDuring(hidden.DestroyNow));
        Assert.Equal(["cell destroy"], EventsDuring(original.DestroyNow));
    }

    [Fact]
    public void DestroyedNodeExistsUntilTheEndOfTheFrame()
    {
        var parent = AddRecorder("parent").Node;
        var child = AddRecorder("child", parent);
        parent.Destroy();
        Assert.True(parent.Exists());
        Assert.True(child.Exists());

        world.Step();

        Assert.False(parent.Exists());
        Assert.False(child.Exists());
        Assert.False(child.Node.Exists());
        Assert.Empty(EventsDuring(world.Step));
    }

    [Fact]
    public void SceneCanBeClearedDuringAFrame()
    {
        var loader = AddRecorder("loader");
        AddRecorder("old");
        var other = AddRecorder("other");
        loader.Node.KeepAcrossScenes = other.Node.KeepAcrossScenes = true;
        world.Step();
        loader.Also = hook =>
        {
            if (hook == "update") world.ClearScene();
        };
        Assert.Equal(["loader update", "old disable", "old destroy", "other update"], EventsDuring(world.Step).Where(static line => line.Split(' ')[1] is not ("animate" or "late")));
        Assert.Equal([loader.Node, other.Node], world.RootNodes);
    }

    [Fact]
    public void ChildCreatedWhileItsParentIsDestroyedIsDestroyedToo()
    {
        var parent = AddRecorder("parent");
        parent.Also = hook => { if (hook == "destroy") AddRecorder("late child", parent.Node); };

        parent.Node.DestroyNow();
        world.Step();

        Assert.Empty(EventsDuring(world.Step));
    }

    [Fact]
    public void AFailingComponentIsReportedAndTheOthersRun()
    {
        Log.ToConsole = false;
        var errors = new List<string>();
        void Listen(string text, string stack, LogKind kind) => errors.Add(text);
        Log.Received += Listen;
        AddRecorder("bad").Also = hook => { if (hook == "update") throw new InvalidOperationException("broken"); };
        AddRecorder("good");

        world.Step();
        Log.Received -= Listen;

        Assert.Contains("good update", events);
        Assert.Contains(errors, e => e.Contains("Recorder on bad") && e.Contains("broken"));
    }

    [Theory]
    [InlineData(0.5, 15)]
    [InlineData(0.01, 1)]
    [InlineData(2, 60)]
    public void AWaitLastsItsFramesWheneverItStarts(double seconds, int frames)
    {
        var owner = AddRecorder("owner");
        for (var start = 0; start < 40; start++)
        {
            var game = owner.StartCoroutine(Wait(new Wait(seconds)));
            var real = owner.StartCoroutine(Wait(new WaitReal(seconds)));
            world.Run(frames - 1);
            Assert.False(game.IsDone || real.IsDone, $"a wait ended too early, before frame {world.Clock.Frame}");
            world.Step();
            Assert.True(game.IsDone && real.IsDone, $"a wait has not ended by frame {world.Clock.Frame}");
        }

        static IEnumerator Wait(object what)
        {
            yield return what;
        }
    }

    [Fact]
    public void PauseStopsGameTimeButNotRealTime()
    {
        var owner = AddRecorder("owner");
        var steps = new List<string>();
        owner.StartCoroutine(Note("game", new Wait(0.1)));
        owner.StartCoroutine(Note("real", new WaitReal(0.1)));
        world.Clock.TimeScale = 0;
        world.Run(10);
        Assert.Equal(["real"], steps);
        world.Clock.TimeScale = 2;
        world.Run(2);
        Assert.Equal(["real", "game"], steps);

        IEnumerator Note(string name, object wait)
        {
            yield return wait;
            steps.Add(name);
        }
    }

    [Fact]
    public void DeactivationEndsRoutinesForGoodButDisablingDoesNot()
    {
        var owner = AddRecorder("owner");
        var count = 0;
        owner.StartCoroutine(Count());
        owner.Enabled = false;
        world.Run(2);
        Assert.Equal(3, count);

        owner.Node.Active = false;
        owner.Node.Active = true;
        world.Run(2);
        Assert.Equal(3, count);

        IEnumerator Count()
        {
            while (true)
            {
                count++;
                yield return null;
            }
        }
    }

    [Fact]
    public void SuspendedNodesContinueWhereTheyStopped()
    {
        var window = new Node("window", world: world);
        var page = new Node("page", window).Add<Recorder>();
        var tab = new Node("tab", window).Add<Recorder>();
        List<string> steps = [];
        page.StartCoroutine(Say("game", new Wait(0.2)));
        page.StartCoroutine(Say("real", new WaitReal(0.3)));
        tab.StartCoroutine(Say("tab", new Wait(0.2)));
        world.Run(3);

        window.Suspend(true);
        Assert.Equal((false, false), (window.Active, page.IsLive));
        page.StartCoroutine(Say("late", null));
        world.Run(30);
        tab.Node.Active = false;
        tab.Node.Active = true;
        Assert.Equal([], steps);

        window.Suspend(false);
        world.Run(2);
        Assert.Equal(["late begins", "late"], steps);
        world.Run(1);
        Assert.Equal(["late begins", "late", "game"], steps);
        world.Run(3);
        Assert.Equal(["late begins", "late", "game", "real"], steps);

        page.StartCoroutine(Say("lost", new Wait(0.2)));
        window.Suspend(true);
        window.Active = false;
        window.Active = true;
        Assert.Equal((false, false), (window.Active, page.IsLive));
        window.Suspend(false);
        Assert.True(page.IsLive);
        world.Run(30);
        Assert.DoesNotContain("lost", steps);

        window.Active = false;
        window.Suspend(true);
        window.Suspend(false);
        Assert.False(page.IsLive);

        IEnumerator Say(string name, object? wait)
        {
            if (wait is null) steps.Add($"{name} begins");
            yield return wait;
            steps.Add(name);
        }
    }

    [Fact]
    public void CoroutineStartedDuringDestructionNeverRuns()
    {
        var node = new Node("going", world: world);
        var starter = node.Add<StartsAtItsEnd>();
        node.Destroy();
        world.Run(3);
        Assert.True(starter.Last!.IsDone);
        Assert.False(starter.HasRun);
    }

    sealed class StartsAtItsEnd : Component
    {
        public Coroutine? Last;
        public bool HasRun;

        protected override void OnDisable()
        {
            Last = StartCoroutine(Steps());

            IEnumerator Steps()
            {
                yield return null;
                HasRun = true;
            }
        }
    }

    [Fact]
    public void ARoutineWaitsForNestedStepsAndForOtherRoutines()
    {
        var owner = AddRecorder("owner");
        var steps = new List<string>();
        var other = owner.StartCoroutine(Other());
        owner.StartCoroutine(Outer());
        world.Run(5);
        Assert.Equal(["inner", "other done", "outer done"], steps);

        IEnumerator Outer()
        {
            yield return Inner();
            yield return other;
            steps.Add("outer done");
        }

        IEnumerator Inner()
        {
            steps.Add("inner");
            yield return null;
        }

        IEnumerator Other()
        {
            for (var i = 0; i < 3; i++) yield return null;
            steps.Add("other done");
        }
    }

    [Fact]
    public void UnchangedFrameAllocatesNothing()
    {
        var sleeping = AddRecorder("sleeping");
        sleeping.Node.Active = false;
        for (var i = 0; i < 100; i++) new Node($"n{i}", world: world).Add<Camera>();
        world.Run(3);

        Assert.Equal(0, Memory.Of(() => world.Run(10)));
    }
}
