/*
 * Checks mesh animations from recording to playback, and the text form that carries them in
 * templates. Make writes a one-component template, creates a node from it and adds a small mesh,
 * and Depths reads back the Z values that the animations change. The first test records two key
 * frames by moving handles and a bone, then passes the text from Finish to a player. The others
 * write that text by hand to check transitions and error messages.
 */
using System.Numerics;
using Engine;

namespace Client.Tests.Motion;

public class MeshAnimationTests : GameFixture
{
    readonly TemplateLibrary library = new();

    /// <summary>Creates a node from a template with the given component, and adds a mesh of two triangles that share an edge.</summary>
    Node Make(string component)
    {
        // The component stands on the second line of the template, which is why errors are
        // expected at flag.node:2. The name is the same for each call, so a later call replaces
        // the template of an earlier one.
        library.Replace($"Scene/Flag/Flag\n +{component}", "flag.node");
        var node = library.Create("Scene/Flag/Flag");
        Vector2[] positions = [new(0, 0), new(0, 2), new(2, 0), new(2, 0), new(0, 2), new(2, 2)];
        node.Add(new MeshView { Mesh = new Mesh { Vertices = [.. positions.Select(position => new Vertex { Position = new Vector3(position, 0) })], Indices = [0, 1, 2, 3, 4, 5] } });
        return node;
    }

    static float[] Depths(Node node) => [.. node.Get<MeshView>()!.Mesh!.Vertices.Select(vertex => MathF.Round(vertex.Position.Z, 2))];

    [Fact]
    public void Recorded_mesh_animation_plays_from_a_template()
    {
        var node = Make("MeshAnimation(_Name=wave)");
        var recorder = node.Get<MeshAnimation>()!;
        recorder.MakeHandles();
        // The six vertices have four distinct positions, and vertices at the same place share a
        // handle. Moving handle 1 therefore moves vertices 1 and 4.
        Assert.Equal(4, recorder._Vertices.Length);
        var tip = recorder._Skeleton.Add("tip", new Node("tip", node));
        recorder._Vertices[3].SetBone(0);
        recorder.Record(0);
        tip._BoneObj.LocalPosition = new Vector3(0, 0, 6);
        recorder._Vertices[1].Node.LocalPosition += new Vector3(0, 0, 3);
        recorder.Record(1);
        Assert.Equal([0, 3, 0, 0, 3, 6], Depths(node));

        // Releasing the vertices from the bone keeps them where it had put them: the depth stays 6
        // although the bone object then returns to zero.
        recorder.VertexHoming(tip);
        tip._BoneObj.LocalPosition = Vector3.Zero;
        recorder.RefishMesh();
        Assert.Equal(("None", 6f, 0), (recorder._Vertices[3]._TheBoneName, Depths(node)[5], recorder._Skeleton._Bones.Count));

        var played = Make($"MeshAnimationPlayer(_MeshAnimationAsset=\"{recorder.Finish()}\")");
        World.Run(10);
        // Ten frames are a third of the second between the key frames, so the depths 3 and 6 have
        // reached 1 and 2.
        Assert.Equal([0, 1, 0, 0, 1, 2], Depths(played));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Template_defines_the_transitions_of_a_mesh_animation()
    {
        // The two poses differ just in the depth of the first vertex, so Depths(node)[0] tells how
        // far the mesh has risen.
        const string Flat = "0,0,0 0,2,0 2,0,0 2,0,0 0,2,0 2,2,0", Raised = "0,0,9 0,2,0 2,0,0 2,0,0 0,2,0 2,2,0";
        var node = Make($"MeshAnimator(_AnimationPlaySpeed=5 _MeshAnimatorController=\"rise 1 | 0 {Flat} | 1 {Raised}; stay 1 loop | 0 {Raised} | 1 {Raised}; rise > stay up; stay > rise\")");
        var animator = node.Get<MeshAnimator>()!;
        World.Run(9);
        Assert.Equal("rise", animator.GetCurrentState());
        // Without this flag the animator stays in rise even after its movement has ended. The way
        // back from stay has no condition and is taken although stay loops.
        animator.SetBool("up", true);
        World.Run(5);
        Assert.Equal(("stay", 9f), (animator.GetCurrentState(), Depths(node)[0]));
        World.Run(6);
        Assert.Equal("rise", animator.GetCurrentState());
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData("wave", "starts with its name")]
    [InlineData("wave 1", "no key frames")]
    [InlineData("wave 1 | 0 0,0,0 1,0,0 | 1 0,0,0", "2 vertices at first, but 1 at 1 s")]
    [InlineData("wave 1 | 0 0,zero,0", "a number")]
    public void Error_names_its_location(string movement, string expected)
    {
        Make($"MeshAnimationPlayer(_MeshAnimationAsset=\"{movement}\")");
        var fault = Assert.Single(library.Errors.All).ToString();
        Assert.StartsWith("flag.node:2:", fault);
        Assert.Contains(expected, fault);
    }
}
