using System.Numerics;

namespace Engine.Tests;

public sealed class NodeTests : IDisposable
{
    readonly World world = new();

    public void Dispose() => world.Dispose();

    Node Make(string name, Node? parent = null) => new(name, parent, world: world);

    static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 1e-3f, $"expected {expected}, got {actual}");

    [Fact]
    public void FindsByPathThroughInactiveNodesAndByNameDepthFirst()
    {
        var root = Make("root");
        var deep = Make("x", Make("b", Make("a", root)));
        Make("x", root);
        root.Child("a").Active = false;

        Assert.Same(deep, root.Find("a/b/x"));
        Assert.Same(deep, world.Find("root/a/b/x"));
        Assert.Same(deep, root.FindDescendant("x"));
        Assert.Null(root.Find("a/x"));
    }

    [Theory]
    [InlineData(0, 90, 0, 1, 0, 0)]
    [InlineData(90, 0, 0, 0, -1, 0)]
    [InlineData(0, 0, 90, 0, 0, 1)]
    [InlineData(90, 90, 0, 0, -1, 0)]
    public void AnglesTurnTheForwardAxis(float x, float y, float z, float toX, float toY, float toZ)
    {
        var node = Make("node");
        node.LocalAngles = new Vector3(x, y, z);
        AssertNear(new Vector3(toX, toY, toZ), node.Forward);
    }

    [Fact]
    public void AnglesAreReturnedAsTheyWereSet()
    {
        var node = Make("node");
        for (var x = -80; x <= 80; x += 40)
        {
            for (var y = 0; y < 360; y += 45)
            {
                for (var z = 0; z < 360; z += 45)
                {
                    node.LocalAngles = new Vector3(x, y, z);
                    var back = node.LocalAngles;
                    var expected = new Vector3(Angles.Wrap(x), y, z);
                    // 0 and 360 are the same angle.
                    var off = Vector3.Abs(back - expected);
                    Assert.True(MathF.Min(off.X, 360 - off.X) < 0.1f && MathF.Min(off.Y, 360 - off.Y) < 0.1f
                        && MathF.Min(off.Z, 360 - off.Z) < 0.1f, $"LocalAngles returned {back}, not {expected}");
                }
            }
        }
    }

    [Fact]
    public void PosesComposeDownTheTreeAndAreSetInTheWorld()
    {
        var parent = Make("parent");
        parent.LocalPosition = new Vector3(10, 0, 0);
        parent.LocalAngles = new Vector3(0, 90, 0);
        parent.LocalScale = new Vector3(2, 2, 2);
        var child = Make("child", parent);
        child.LocalPosition = new Vector3(0, 0, 3);
        AssertNear(new Vector3(16, 0, 0), child.Position);

        parent.LocalPosition = Vector3.Zero;
        AssertNear(new Vector3(6, 0, 0), child.Position);

        child.Position = new Vector3(0, 4, 0);
        AssertNear(new Vector3(0, 2, 0), child.LocalPosition);
        AssertNear(new Vector3(1, 2, 3), child.ToWorld(child.ToLocal(new Vector3(1, 2, 3))));
    }

    [Fact]
    public void ReparentingKeepsThePoseInTheWorldOrBelowTheParent()
    {
        var parent = Make("parent");
        parent.LocalPosition = new Vector3(5, 1, 0);
        parent.LocalAngles = new Vector3(0, 0, 90);
        parent.LocalScale = new Vector3(2, 2, 2);
        var child = Make("child");
        child.LocalPosition = new Vector3(1, 2, 3);
        child.LocalAngles = new Vector3(0, 30, 0);

        child.SetParent(parent);
        AssertNear(new Vector3(1, 2, 3), child.Position);
        AssertNear(new Vector3(0, 30, 0), child.WorldAngles);
        AssertNear(Vector3.One, child.WorldScale);

        var local = child.LocalPosition;
        child.SetParent(null, keepWorldPose: false);
        Assert.Equal(local, child.LocalPosition);
        Assert.Throws<ArgumentException>(() => parent.SetParent(Make("below", parent)));
    }

    [Fact]
    public void SettingTheSameParentAgainKeepsTheOrder()
    {
        var parent = Make("parent");
        var first = Make("first", parent);
        Make("second", parent);
        first.SetParent(parent);
        Assert.Equal(0, first.SiblingIndex);
        first.SiblingIndex = 1;
        Assert.Equal(["second", "first"], parent.Children.Select(c => c.Name));
    }

    sealed class Linked : Component
    {
        [Authored] public Node? Inside { get; set; }
        [Authored] public Linked? Itself { get; set; }
        [Authored] public Node? Outside { get; set; }
        [Authored] public Node[] Several { get; set; } = [];
        [Authored] int number;
        public int Number { get => number; set => number = value; }
        public string Private { get; set; } = "new";
        public Node? InsideAtCreation { get; private set; }
        protected override void OnCreate() => InsideAtCreation = Inside;
    }

    [Fact]
    public void CloneCopiesAuthoredFieldsAndItsReferencesPointIntoTheClone()
    {
        var outside = Make("outside");
        var original = Make("original");
        var inside = Make("inside", original);
        inside.LocalPosition = new Vector3(1, 2, 3);
        inside.Active = false;
        var link = original.Add<Linked>();
        link.Inside = inside;
        link.Itself = link;
        link.Outside = outside;
        link.Several = [inside, outside];
        (link.Number, link.Private) = (7, "changed");

        var copy = original.Clone();

        var twin = copy.Get<Linked>()!;
        Assert.Same(copy.Find("inside"), twin.Inside);
        Assert.Same(twin, twin.Itself);
        Assert.Same(outside, twin.Outside);
        Assert.Equal([copy.Child("inside"), outside], twin.Several);
        Assert.Equal((7, "new"), (twin.Number, twin.Private));
        Assert.Same(twin.Inside, twin.InsideAtCreation);
        Assert.False(copy.Child("inside").Active);
        Assert.Equal(new Vector3(1, 2, 3), copy.Child("inside").LocalPosition);
        Assert.Same(inside, link.Several[0]);
    }

    [Fact]
    public void AHiddenTemplateStaysHiddenInItsCloneUntilShown()
    {
        var template = Make("template");
        template.Active = false;
        template.Add<Linked>().Number = 3;

        var cell = template.Clone();
        Assert.False(cell.Active);
        Assert.Null(cell.Get<Linked>()!.InsideAtCreation);
        cell.Active = true;
        Assert.True(cell.Get<Linked>()!.IsLive);
    }
}
