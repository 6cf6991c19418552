namespace Client;

/// <summary>The camera moves for skills. Each is a child node with the move's ID as its name.</summary>
public sealed class CameraSkill : Component
{
    public IReadOnlyList<CameraMove> _cameraMove => field ??= Node.GetAll<CameraMove>(includeInactive: true);

    /// <summary>A camera move: an animation of the whole rig, or a series of poses from the child nodes.</summary>
    public sealed class CameraMove : Component
    {
        /// <summary>The node to which the camera rig of this move is attached.</summary>
        [Authored] public CameraSkillControllEffect.ParamType paramType;
        /// <summary>The type of the move: 0 for the poses, any other value for the animation.</summary>
        [Authored] public int moveType;
        /// <summary>The time from the camera's current pose to the first pose, in seconds.</summary>
        [Authored] public float _runInTime;
        [Authored] public string _anim = "";

        public string _id => Node.Name;
        public IReadOnlyList<CameraParam> _cameraParams => field ??= Node.GetAll<CameraParam>(includeInactive: true);
    }

    /// <summary>A pose of the rig's camera, at its node's position.</summary>
    public sealed class CameraParam : Component
    {
        [Authored] public float _fieldOfView = 30;
        /// <summary>The easing and the time in seconds from this pose to the next one.</summary>
        [Authored] public Ease _animationCurve;
        [Authored] public float _runOutTime;
    }
}
