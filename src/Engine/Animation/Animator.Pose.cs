namespace Engine;

public sealed partial class Animator
{
    readonly Dictionary<string, Joint?> jointByTarget = [];
    readonly List<Joint> joints = [];
    readonly Dictionary<Clip, Joint?[]> jointsByClip = [];
    Joint?[] contacts = [];
    Joint? root;
    bool hasKeptPose;

    /// <summary>Multiplies the distance by which clips move the figure forwards, so that the figure can arrive exactly at its destination.</summary>
    public float StrideFactor { get; set; } = 1;

    /// <summary>The offset by which clips have moved the figure's root bone.</summary>
    public Vector3 ClipOffset => root?.Pose.Move ?? Vector3.Zero;

    /// <summary>
    /// Shows the pose that the current state has at the given time, in seconds. The state itself does not change, and the next evaluation restores
    /// its pose.
    /// </summary>
    public void Sample(float seconds)
    {
        if (current.State is null) return;
        Sample(current with { Time = seconds / current.Length });
        Write();
    }

    /// <param name="whole">True to fade from the displayed pose, which can be a mixture of two states. False to fade from the state that is playing.</param>
    void KeepPose(bool whole)
    {
        hasKeptPose = whole;
        if (!whole) return;
        foreach (var joint in joints) joint.From = joint.Pose;
    }

    void UpdatePose()
    {
        var fading = next.State is not null;
        if (fading && !hasKeptPose)
        {
            Sample(current);
            foreach (var joint in joints) joint.From = joint.Pose;
        }
        Sample(fading ? next : current);
        if (fading) Mix(fadeLength > 0 ? (float)Math.Min(fadeTime / fadeLength, 1) : 1);
        Write();
    }

    void Write()
    {
        foreach (var joint in joints) joint.Write();
        PutOnGround();
    }

    void Mix(float share)
    {
        foreach (var joint in joints) joint.Pose = JointPose.Mix(joint.From, joint.Pose, share);
    }

    void Sample(in Playing playing)
    {
        // Resets all joints first, since a clip does not necessarily change every property of every joint.
        foreach (var joint in joints) joint.Pose = JointPose.Rest;
        if (playing.Clip is not { } clip) return;
        var time = clip.Wrap(VariedTime(playing) * clip.Length);
        if (playing.State!.Speed < 0 != speed < 0) time = clip.Length - time;
        var targets = JointsOf(clip);
        for (var i = 0; i < targets.Length; i++)
        {
            if (targets[i] is { } joint) joint.Pose.Set(clip.Tracks[i].Channel, clip.Tracks[i].At(time));
        }
        // Applies the stride here, not when the pose is displayed. A cross-fade can start from the displayed pose, and would then apply the stride a
        // second time.
        if (root is { Pose.Move.Z: > 0 }) root.Pose.Move.Z *= StrideFactor;
    }

    double VariedTime(in Playing playing) =>
        IdleVariation > 0 && playing.State!.Motion is ("idle" or "guard") ? IdleVariation + playing.Time * (0.96f + 0.08f * IdleVariation) : playing.Time;

    Joint?[] JointsOf(Clip clip)
    {
        if (jointsByClip.TryGetValue(clip, out var found)) return found;
        return jointsByClip[clip] = [.. clip.Tracks.Select(t => JointOf(t.Target))];
    }

    Joint? JointOf(string target)
    {
        if (jointByTarget.TryGetValue(target, out var joint)) return joint;
        var node = target.Length == 0 ? Node : target.Contains('/') ? Node.Find(target) : Node.FindDescendant(target);
        if (node is not null) joints.Add(joint = new Joint(node, target, Clips!));
        return jointByTarget[target] = joint;
    }

    void PutOnGround()
    {
        if (Clips?.GroundContacts is not { } footing) return;
        root ??= JointOf(footing.Root);
        if (root is null) return;
        if (contacts.Length != footing.Contacts.Length) contacts = [.. footing.Contacts.Select(c => JointOf(c.Bone))];
        var lowest = contacts.Length == 0 ? 0 : float.MaxValue;
        for (var i = 0; i < contacts.Length; i++)
        {
            if (contacts[i] is { } joint) lowest = MathF.Min(lowest, GroundContact.HeightOf(footing.Contacts[i], joint.Node, Node));
        }
        if (lowest < float.MaxValue) root.Node.LocalPosition += new Vector3(0, root.Pose.Air - lowest, 0);
    }
}
