namespace Client;

/// <summary>The moves with which the camera shows skills, each a node below this one that is named by its id.</summary>
public sealed class CameraSkill : Component
{
    public IReadOnlyList<CameraMove> _cameraMove => field ??= Node.GetAll<CameraMove>(includeInactive: true);

    /// <summary>One move: an animation of the whole rig, or the poses of the nodes below.</summary>
    public sealed class CameraMove : Component
    {
        /// <summary>Where the rig stands.</summary>
        [Authored] public CameraSkillControllEffect.ParamType paramType;
        /// <summary>0 takes the poses, all others play the animation.</summary>
        [Authored] public int moveType;
        /// <summary>Seconds from the camera's place to the first pose.</summary>
        [Authored] public float _runInTime;
        [Authored] public string _anim = "";

        public string _id => Node.Name;
        public IReadOnlyList<CameraParam> _cameraParams => field ??= Node.GetAll<CameraParam>(includeInactive: true);
    }

    /// <summary>A pose of the rig's camera, where its node is.</summary>
    public sealed class CameraParam : Component
    {
        [Authored] public float _fieldOfView = 30;
        /// <summary>How the next pose is reached from here, and in how many seconds.</summary>
        [Authored] public Ease _animationCurve;
        [Authored] public float _runOutTime;
    }
}
