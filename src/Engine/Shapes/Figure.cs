using System.Numerics;

namespace Engine;

/// <summary>A creature's bones and body, below its node. Named places of its rig are nodes too.</summary>
public sealed class Figure : Component
{
    const float BillBoardHeight = 0.4f;

    static readonly Material blob = new("Wox/character/blob_shadow") { Queue = 3000 };

    [Authored] public FigureModel? Model { get; set; }
    [Authored] public SkinView? Body { get; set; }

    /// <summary>Fills a node with a figure in its stance.</summary>
    public static Figure Build(Node node, FigureModel model)
    {
        var bones = new Node[model.Rig.Count];
        for (var i = 0; i < bones.Length; i++)
        {
            var parent = model.Rig.ParentOf(i);
            bones[i] = new Node(model.Rig.NameOf(i), parent < 0 ? node : bones[parent])
            {
                LocalPosition = model.Rest.Offsets[i],
                LocalRotation = Angles.ToRotation(model.Rig[i].Rot),
                LocalScale = new Vector3(parent < 0 ? model.Recipe.Size : 1),
            };
        }
        var body = new Node("body", node).Add(new SkinView
        {
            Mesh = model.Mesh,
            Material = new Material("Wox/character/character"),
            Bones = bones,
            BindPoses = model.BindPoses,
        });
        var figure = node.Add(new Figure { Model = model, Body = body });
        foreach (var (name, point) in model.Rig.Recipe.Points) figure.AddPoint(name, point);
        figure.Stand();
        node.Add(new Animator { Clips = new FigureClips(model) });
        return figure;
    }

    /// <summary>Takes the stance of its weapon and stands on the ground.</summary>
    public void Stand()
    {
        if (Model is null || Body is null) return;
        var rig = Model.Rig;
        for (var i = 0; i < rig.Count; i++)
        {
            var own = Angles.ToRotation(rig[i].Rot);
            Body.Bones[i].LocalRotation = Model.Stance.TryGetValue(rig.NameOf(i), out var turn) ? own * Angles.ToRotation(turn) : own;
        }
        var root = Body.Bones[rig.IndexOf(rig.Recipe.Root)];
        var height = Model.Recipe.Air - Lowest();
        if (rig.Recipe.Contacts.Length > 0) root.LocalPosition += new Vector3(0, height, 0);
    }

    float Lowest()
    {
        var lowest = float.MaxValue;
        foreach (var contact in Model!.Rig.Recipe.Contacts)
        {
            var bone = Model.Rig.IndexOf(contact.Bone);
            var scale = Model.Rest.Scales[bone];
            var point = Node.ToLocal(Body!.Bones[bone].ToWorld(contact.At * scale));
            lowest = MathF.Min(lowest, point.Y - contact.Radius * scale.Y * Model.Recipe.Size);
        }
        return lowest;
    }

    void AddPoint(string name, RigPoint point)
    {
        var size = Model!.Recipe.Size;
        if (name == "tap")
        {
            Node.Add(new BoxCollider { Center = point.At * size, Size = point.Size * size });
            return;
        }
        // Points on bones are scaled with them, those on the figure itself are not.
        var parent = point.Bone is null ? Node : Body!.Bones[Model.Rig.IndexOf(point.Bone)];
        var place = point.At * (point.Bone is null ? new Vector3(size) : Model.Rest.Scales[Model.Rig.IndexOf(point.Bone)]);
        foreach (var step in name.Split('/')) parent = parent.Find(step) ?? new Node(step, parent);
        parent.LocalPosition = place;
        parent.LocalAngles = new Vector3(0, point.Yaw, 0);
        if (point.Fov > 0) parent.Add(new Camera { FieldOfView = point.Fov }).Node.Active = false;
        if (point.Radius > 0) parent.Add(new MeshView { Mesh = Blob.Of(point.Radius * size), Material = blob, CastsShadow = false });
        if (name == "HeadPos") new Node("BillBoardPos", parent).LocalPosition = new Vector3(0, BillBoardHeight / size, 0);
    }
}
