using EffectType = Client.BaseCameraEffect.EffectType;

namespace Client;

// Starts the moves and effects of the world camera.
public sealed partial class CameraManager
{
    // The lowest and the highest pitch to which players can turn the camera, in degrees. In the city, the camera can go lower, since it moves closer
    // to its focus point if a wall is in the way.
    static readonly (float Lowest, float Highest) cityPitch = (-15, 80), defaultPitch = (10, 40);

    public void setMoveFollow(Node target, bool isCycle, bool fixRot) =>
        Replace(() => new CameraFollowEffect(target, m_mainData, isCycle, fixRot));

    [ForScripts] public void setMoveFollowWithRot(Node target) => Replace(() => new CameraFollowWithRotEffect(target, m_mainData));

    [ForScripts] public void SetMoveFixFollow(Node target, Vector3 targetDir) => Replace(() => new CameraFixFollowEffect(target, targetDir));

    [ForScripts] public void SetMoveHorizontal(Node target, Vector3 targetDir) => Replace(() => new CameraHorizontalMoveEffect(target, targetDir));

    /// <summary>Lets the player orbit the camera around its focus point.</summary>
    /// <param name="lastType">The type of main move that may be replaced. If a main move of another type is running, this method does nothing. With
    /// NULL, any main move is replaced.</param>
    public void setMoveCircle(EffectType lastType)
    {
        if (lastType != EffectType.NULL && m_mainMove is not null && MainMoveType != lastType) return;
        var isCity = SceneManager.Instance.P_IsInMainCity;
        var (lowest, highest) = isCity ? cityPitch : defaultPitch;
        Replace(() => new CameraCircleLookEffect(lowest, highest, isCity));
        Reset();
    }

    /// <summary>Plays a camera animation that belongs to the map.</summary>
    public void setMoveByAnimation(string clip, Action<EffectType>? finCall) =>
        Replace(() => new CameraAnimationEffect(Map?.CameraController ?? "", clip), finCall);

    /// <param name="durationtime">In seconds.</param>
    public void setMoveByPull(Vector3 pos, Vector3 euler, Action? pullfinCall, float durationtime) =>
        Replace(() => new CameraPullEffect(pos, euler, pullfinCall, durationtime));

    /// <summary>
    /// Moves the camera back to a position. If the focus point has moved since the map was loaded, the position is shifted by the same distance. Only
    /// interrupts the orbit that the player controls. During all other camera moves, does nothing and returns false.
    /// </summary>
    [ForScripts] public bool setMoveReturn(Vector3 pos, Action<EffectType>? finCall)
    {
        if (m_mainMove is not null && MainMoveType != EffectType.CIRCLE_ROUND) return false;
        Replace(() =>
        {
            var target = new CameraData();
            target.setData(m_mainData);
            target.m_kCameraPos = pos + getCameraLookAt() - (Map?.FocusPoint ?? Vector3.Zero);
            return new CameraReturnEffect(target, 0);
        }, finCall);
        return true;
    }

    /// <summary>Plays the camera moves of a skill, one after the other.</summary>
    public void setMoveBySkill(IReadOnlyList<int> moveids, Node? target1, Node? target2, Action<EffectType>? finCall)
    {
        if (!m_skillMove.setCurMove(moveids, target1, target2))
        {
            finCall?.Invoke(EffectType.SKILLCONTROLL);
            return;
        }
        // All skills share m_skillMove, which has already created the camera rig for the new move. If the previous skill's move is still running,
        // clearCurMove would stop m_skillMove and destroy this rig. Setting m_mainMove to null prevents this.
        if (m_mainMove == m_skillMove) m_mainMove = null;
        clearCurMove(false);
        setMainMove(m_skillMove, finCall);
    }

    /// <param name="durationtime">In seconds.</param>
    public void setMoveTo(Vector3 pos, Vector3 euler, float durationtime, Action<EffectType>? finCall) =>
        setMainMove(new CameraMoveEffect(pos, euler, durationtime), finCall);

    /// <summary>Turns the camera towards a target that is about to act.</summary>
    [ForScripts] public void setPreSkillMove(Node target, Action<EffectType>? finCall)
    {
        var move = new CameraPreSkillEffect();
        move.setCurMove(target.Position);
        setMainMove(move, finCall);
    }

    [ForScripts] public void setCamerGyroEffect() => setMainMove(new CameraGyroEffect(), null);

    /// <param name="needupdatemain">Whether the camera keeps its final pose after the animation.</param>
    public void setCameraAnimTarget(Node cameraanimform, Node targetform, string animname, bool needupdatemain, Action<EffectType>? finCall)
    {
        var move = new CameraAnimationTargetEffect();
        move.SetCurMove(cameraanimform, targetform, animname, needupdatemain);
        setMainMove(move, finCall);
    }

    public void setMoveByCreatureController(Node cameraController, ActionController controller, string clip, float fov, Action<EffectType>? finCall, bool needback) =>
        setMainMove(new CameraCreatureAnimEffect(cameraController, controller, clip, fov, needback), finCall);

    public void setMoveCircleAngle(float x, float y) => (m_mainMove as CameraCircleLookEffect)?.addCircleAngle(x, y);
    public void StartLeftRightMove() => (m_mainMove as CameraFollowEffect)?.StartLeftRightMove();
    public void StopLeftRightMove() => (m_mainMove as CameraFollowEffect)?.StopLeftRightMove();
    [ForScripts] public void onStartMove() => (m_mainMove as ICameraFollower)?.StartMove();
    [ForScripts] public void onStopMove() => (m_mainMove as ICameraFollower)?.StopMove();

    /// <summary>Shakes the camera in addition to its main move. Replaces the previous shake.</summary>
    /// <param name="duration">In milliseconds.</param>
    /// <param name="shakeRangeMM">In thousandths of a tile.</param>
    /// <param name="shakeFrequency">The length of one swing, in milliseconds.</param>
    public void ShakeScreen(CameraShakeEffect.ShakeType type, int duration, int shakeRangeMM, int shakeFrequency)
    {
        StopShakeScreen();
        startAddationEffect(new CameraShakeEffect(duration, type, shakeRangeMM, shakeFrequency));
    }

    public void StopShakeScreen() => clearAddationEffetByType(EffectType.SHAKE);
    public bool hasShakeEffect() => m_additionEffects.Exists(static effect => effect.p_EffectType == EffectType.SHAKE);
    [ForScripts] public void StopBlur() => clearAddationEffetByType(EffectType.POSTEFFECT_BLUR);

    /// <summary>Does nothing by default. Scripts can replace it to add effects.</summary>
    public void StartPostEffect(EffectType ptype, float duration, params object[] args) { }

    /// <summary>Darkens the world, except for the figures in the Black_Character layers.</summary>
    /// <param name="type">A <see cref="CameraBlackEffect.BlackType"/>.</param>
    /// <param name="durationtime">In milliseconds.</param>
    public void BlackScreen(int type, int durationtime, int animId, Action? callback) =>
        m_blackEffect.BlackScreen(type, durationtime, animId, callback);

    public void ShowBlackScreen() => m_blackEffect.ShowBlackScreen();
    public void StopBlackByType(int blacktype) => m_blackEffect.StopByType(blacktype);
    public void StopBlack() => m_blackEffect.Stop();
    public void ShowKillSkillCamera() => m_killskillEffect.ShowKillSkillCamera();
    public void StopKillSkill() => m_killskillEffect.Stop();

    /// <summary>
    /// Stops the main move without calling its callback. Only then creates the next move, because a new move reads the camera's current pose.
    /// </summary>
    void Replace(Func<BaseCameraEffect> make, Action<EffectType>? finCall = null)
    {
        clearCurMove(false);
        setMainMove(make(), finCall);
    }
}
