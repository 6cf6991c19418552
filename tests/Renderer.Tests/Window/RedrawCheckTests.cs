using Engine;
using Pictures;

namespace Renderer.Tests;

public sealed class RedrawCheckTests
{
    [Fact]
    public void Only_changed_frames_are_drawn() => PictureTest.Run(() =>
    {
        using var world = new World();
        using var window = PictureTest.Open(world, isWatched: true);
        window.DrawsEveryFrame = false;
        var root = new Node("root");
        root.Add<UIPanel>();
        var sprite = root.Sprite("white", 0, 0, 200, 60);
        // Adds a camera for 3D objects in front of the interface, as in the game. As long as there are no such objects, this camera must not cause
        // any drawing.
        var camera = new Node("camera").Add<Camera>();
        (camera.CullingMask, camera.Clear) = (1u << (int)Layer.UI, ClearKind.Depth);
        window.Run(5);
        Assert.Equal(0, Drawn(10));
        sprite.Color = new Color(9, 9, 9);
        Assert.Equal(1, Drawn(10));
        var body = new Node("body") { Layer = Layer.UI };
        body.Add(new MeshView { Mesh = new Mesh(), Material = new Engine.Material("Wox/scene/common") });
        Assert.Equal(10, Drawn(10));

        int Drawn(int frames)
        {
            var before = window.Frames;
            window.Run(frames);
            return window.Frames - before;
        }
    });
}
