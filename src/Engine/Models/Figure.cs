namespace Engine;

/// <summary>A creature's bones and body, as children of its own node. The named points of its rig are nodes, too.</summary>
public sealed class Figure : Component
{
    const float BillBoardHeight = 0.4f;

    static readonly Material blob = new("Wox/character/blob_shadow") { Queue = 3000 };

    [Authored] public FigureModel? Model { get; set; }
    [Authored] public SkinView? Body { get; set; }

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
            Material = CreateMaterial(model),
            Bones = bones,
            BindPoses = model.BindPoses,
        });
        var figure = node.Add(new Figure { Model = model, Body = body });
        foreach (var (name, point) in model.Rig.Recipe.Points) figure.AddPoint(name, point);
        var clips = new FigureClips(model);
        figure.ApplyStance(clips.GroundContacts);
        node.Add(new Animator { Clips = clips });
        return figure;
    }

    static Material CreateMaterial(FigureModel model)
    {
        var cloth = new Material("Wox/character/character");
        for (var i = 1; i < PartMeshBuilder.Dyes.Length; i++) cloth.Set($"_AvatarColorOri{i}", model.ColorOf(PartMeshBuilder.Dyes[i]));
        return cloth;
    }

    /// <summary>Sets the pose that the figure has while no animation plays: the stance for its weapon, with the feet on the ground.</summary>
    void ApplyStance(GroundContact footing)
    {
        var rig = Model!.Rig;
        for (var i = 0; i < rig.Count; i++)
        {
            if (Model.StancePose.TryGetValue(rig.NameOf(i), out var turn)) Body!.Bones[i].LocalRotation *= Angles.ToRotation(turn);
        }
        if (footing.Contacts.Length == 0) return;
        var lowest = footing.Contacts.Min(c => GroundContact.HeightOf(c, Body!.Bones[rig.IndexOf(c.Bone)], Node));
        Body!.Bones[rig.IndexOf(footing.Root)].LocalPosition += new Vector3(0, Model.Recipe.Air - lowest, 0);
    }

    void AddPoint(string name, RigPoint point)
    {
        var size = Model!.Recipe.Size;
        if (name == "tap")
        {
            Node.Add(new BoxCollider { Center = point.At * size, Size = point.Size * size });
            return;
        }
        // Multiplies the point's position by the scale of its bone. A point without a bone uses the figure's size instead, since the figure's node is
        // not scaled.
        var parent = point.Bone is null ? Node : Body!.Bones[Model.Rig.IndexOf(point.Bone)];
        var position = point.At * (point.Bone is null ? new Vector3(size) : Model.Rest.Scales[Model.Rig.IndexOf(point.Bone)]);
        foreach (var step in name.Split('/')) parent = parent.Find(step) ?? new Node(step, parent);
        parent.LocalPosition = position;
        parent.LocalAngles = new Vector3(0, point.Yaw, 0);
        if (point.Fov > 0) parent.Add(new Camera { FieldOfView = point.Fov }).Node.Active = false;
        if (point.Radius > 0) parent.Add(new MeshView { Mesh = BlobShadow.Of(point.Radius * size), Material = blob, CastsShadow = false });
        if (name == "HeadPos") new Node("BillBoardPos", parent).LocalPosition = new Vector3(0, BillBoardHeight / size, 0);
    }
}
