namespace Client;

/// <summary>The camera movements that skills use. Each is a child node, named after the movement's ID.</summary>
public sealed class CameraSkill : Component
{
    public IReadOnlyList<CameraMove> _cameraMove => field ??= Node.GetAll<CameraMove>(includeInactive: true);

    /// <summary>A camera move: an animation of the whole rig, or a series of poses from the child nodes.</summary>
    public sealed class CameraMove : Component
    {
        /// <summary>Where the camera rig of this move is placed.</summary>
        [Authored] public CameraSkillControllEffect.ParamType paramType;
        /// <summary>0 if the move is a series of poses. With any other value, it is an animation.</summary>
        [Authored] public int moveType;
        /// <summary>The seconds that the camera takes to move from its current pose to the first pose of this move.</summary>
        [Authored] public float _runInTime;
        [Authored] public string _anim = "";

        public string _id => Node.Name;
        public IReadOnlyList<CameraParam> _cameraParams => field ??= Node.GetAll<CameraParam>(includeInactive: true);
    }

    /// <summary>A pose in a camera move. The camera takes the position and rotation of this node.</summary>
    public sealed class CameraParam : Component
    {
        [Authored] public float _fieldOfView = 30;
        /// <summary>The easing of the movement from this pose to the next one. The movement takes _runOutTime seconds.</summary>
        [Authored] public Ease _animationCurve;
        [Authored] public float _runOutTime;
    }
}
