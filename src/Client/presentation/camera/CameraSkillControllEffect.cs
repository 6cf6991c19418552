using CameraMove = Client.CameraSkill.CameraMove;

namespace Client;

/// <summary>Plays one or more prepared camera moves while a fighter uses a skill. The camera then returns to its previous pose.</summary>
public sealed class CameraSkillControllEffect() : BaseCameraEffect(EffectType.SKILLCONTROLL)
{
    /// <summary>Where the camera rig is placed for a camera move.</summary>
    public enum ParamType
    {
        /// <summary>At the world's origin.</summary>
        WORLD,
        /// <summary>Attached to the first target.</summary>
        FOLLOW_1,
        /// <summary>At the position that the first target had when the move started.</summary>
        POS_1,
        /// <summary>Attached to the second target.</summary>
        FOLLOW_2,
        /// <summary>The camera rig is placed at the position that the second target had when the camera movement started.</summary>
        POS_2,
    }

    const string TEMPLATE_PATH = "Prefabs/Item/Camera/CameraSkillPrefab.prefab";

    readonly PreloadedTemplate m_goTemplate = new(TEMPLATE_PATH);
    readonly CameraData m_lastData = new();
    readonly CameraData m_nextData = new();
    Node? m_go;
    Node m_cameraRootT = null!;
    Animator? m_cameraAnimator;
    Camera m_tagCamera = null!;
    CameraMove m_cameraMove = null!;
    Node? m_target1;
    Node? m_target2;
    IReadOnlyList<int> m_cameramoveids = [];
    int m_currentindex;
    /// <summary>
    /// The index of the current stage of the move. In stage 0, the camera moves from its current pose to the first pose of the move.
    /// </summary>
    int m_curIndex;
    float m_time;

    bool IsAnimated => m_cameraMove.moveType != 0;

    public void LoadCameraData() => m_goTemplate.Load();

    /// <returns>False if there is no camera move to play.</returns>
    public bool setCurMove(IReadOnlyList<int> moveids, Node? target1, Node? target2)
    {
        if (!m_goTemplate.IsLoaded) return false;
        clearMove();
        m_target1 = target1;
        m_target2 = target2;
        m_cameramoveids = moveids;
        m_currentindex = 0;
        m_go = m_goTemplate.Create()!;
        m_tagCamera = CameraRig.TakeCamera(m_go)!;
        m_cameraRootT = m_tagCamera.Node.Parent!.Parent!;
        m_cameraAnimator = m_cameraRootT.Get<Animator>();
        return setCameraMove();
    }

    public override bool Update(int deltaTime, int curTime, CameraData cameraData)
    {
        // Ends the move if the rig was destroyed together with the target that it was attached to.
        if (!m_go.Exists()) return true;
        m_time += deltaTime / 1000f;
        var rate = UpdatePose(cameraData);
        (cameraData.m_fFarClipPlane, cameraData.m_fNearClipPlane) = (m_tagCamera.Far, m_tagCamera.Near);
        if (rate < 1) return false;
        m_time = 0;
        m_curIndex++;
        if (IsAnimated)
        {
            if (m_curIndex == 1) return false;
        }
        else if (m_curIndex < m_cameraMove._cameraParams.Count)
        {
            setNextCameraData(m_curIndex);
            return false;
        }
        m_currentindex++;
        return !setCameraMove();
    }

    public override void Stop()
    {
        clearMove();
        base.Stop();
    }

    /// <returns>The progress of the current stage. The stage has ended if this is at least 1.</returns>
    float UpdatePose(CameraData pose)
    {
        if (m_curIndex > 0 && IsAnimated)
        {
            var length = m_cameraAnimator?.LengthOf(m_cameraMove._anim) ?? 0;
            var progress = length > 0 ? m_time / length : 1;
            m_cameraAnimator?.Pose(m_cameraMove._anim, progress);
            pose.Take(m_tagCamera);
            return progress;
        }
        var rate = StageProgress();
        pose.Lerp(m_lastData, m_nextData, rate);
        return rate;
    }

    float StageProgress()
    {
        if (m_curIndex == 0) return ProgressOf(m_cameraMove._runInTime);
        var key = m_cameraMove._cameraParams[m_curIndex - 1];
        return key._animationCurve.At(MathF.Min(1, ProgressOf(key._runOutTime)));
    }

    float ProgressOf(float duration) => duration > 0 ? m_time / duration : 1;

    bool setCameraMove()
    {
        if (m_currentindex >= m_cameramoveids.Count) return false;
        var id = $"{m_cameramoveids[m_currentindex]}";
        if (m_go!.Get<CameraSkill>()?._cameraMove.FirstOrDefault(move => move._id == id) is not { } found || (found.moveType == 0 && found._cameraParams.Count == 0))
        {
            Log.Error("Not Find CameraEffect id:" + id);
            clearMove();
            return false;
        }
        m_cameraMove = found;
        PlaceRig(m_go);
        (m_time, m_curIndex) = (0, 0);
        setNextCameraData(0);
        return true;
    }

    void PlaceRig(Node rig)
    {
        var target = m_cameraMove.paramType is ParamType.FOLLOW_1 or ParamType.POS_1 ? m_target1 : m_target2;
        var isAtTarget = m_cameraMove.paramType != ParamType.WORLD && target.Exists();
        rig.SetParent(isAtTarget ? target : null, keepWorldPose: false);
        (rig.LocalPosition, rig.LocalRotation, rig.LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
        if (!isAtTarget || m_cameraMove.paramType is ParamType.FOLLOW_1 or ParamType.FOLLOW_2) return;
        rig.SetParent(null);
        rig.LocalScale = Vector3.One;
    }

    /// <summary>
    /// Sets the two poses between which the camera moves in the next stage. The first stage starts at the camera's current pose. Every other stage
    /// starts where the previous one has ended.
    /// </summary>
    void setNextCameraData(int index)
    {
        if (index == 0) m_lastData.setData(CameraManager.Instance.getUpdateCameraData());
        else m_lastData.Take(PoseCamera(m_cameraMove._cameraParams[index - 1]));
        m_nextData.Take(IsAnimated ? PoseCameraAtStart() : PoseCamera(m_cameraMove._cameraParams[index]));
    }

    Camera PoseCamera(CameraSkill.CameraParam key)
    {
        (m_tagCamera.Node.LocalPosition, m_tagCamera.Node.LocalRotation) = (key.Node.LocalPosition, key.Node.LocalRotation);
        m_tagCamera.FieldOfView = key._fieldOfView;
        return m_tagCamera;
    }

    Camera PoseCameraAtStart()
    {
        (m_tagCamera.Node.LocalPosition, m_tagCamera.Node.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
        m_cameraAnimator?.Pose(m_cameraMove._anim, 0);
        return m_tagCamera;
    }

    void clearMove()
    {
        if (m_go.Exists()) m_go.Destroy();
        m_go = null;
    }
}
