/*
 * Displays one zombie according to its ZombieVo. CreateZombie makes an outer node for the position
 * and an inner one for the direction, then loads the model, and OnLoaded attaches it and applies
 * the state and position from the data. From then on, DoZombieAction starts or ends walks, while
 * OnUpdate advances the attack timer and the current walk by the elapsed milliseconds. A walk is
 * only an animation: it ends in StopWalking, which puts the zombie where its data says it is.
 */
using static Shared.ZombieDefine;

namespace Client;

/// <summary>A zombie that walks through the town and attacks buildings.</summary>
public sealed class BuildingZombie(ZombieVo data) : AnimMapSampleCreature(data.GetResModelId())
{
    const float ArrivalDistance = 0.0001f;

    ZombieVo m_data = data;
    Node? m_zombieGo, m_rotationGo;
    ZombieHead? m_headUI;
    bool m_isincamrea = true;
    int m_lastattacktime;

    // The current walk: its target, its duration and the elapsed time, in milliseconds.
    bool m_moveNeedMove;
    Vector3 m_moveTargetPos;
    float m_durationTime, m_moveTime, m_moveSpeed;

    /// <summary>
    /// The interval from the table is in seconds, so 3 gives 3000. The minimum of 1 second also
    /// keeps WalkTo from dividing by 0.
    /// </summary>
    static int ActionMilliseconds => Math.Max(1, ZombieManager.GetCommonValue(COMMON_ACTION_INTER_TIME)) * Units.MillisecondsPerSecond;

    public bool IsFinished => p_Model is { IsLoadingModel: false };
    public ZombieVo GetData() => m_data;

    public void CreateZombie(Action? endcall)
    {
        m_zombieGo = new Node("Zombie", BuildingCityManager.Instance.GetBuildingParent());
        m_rotationGo = new Node("rotation", m_zombieGo);
        CreateAnimCreature(endcall);
    }

    public void ResetZombieData(ZombieVo data)
    {
        m_data = data;
        m_headUI?.ReSetData(data);
        // Before the model has loaded, only the data is replaced. OnLoaded applies it later.
        if (IsFinished) InitStateAndPos();
    }

    /// <summary>Animates an action. The zombie's data already contains the result of the action.</summary>
    public void DoZombieAction(zombie_action action)
    {
        if (action.type == (byte)ActionType.MOVE) WalkTo(BuildingCityManager.Instance.GetZombiePosToWorldPos(action.target));
        else if (action.type != (byte)ActionType.NULL) StopWalking();
    }

    public void OnUpdate(int FrameTime)
    {
        UpdateAttack(FrameTime);
        if (m_moveNeedMove) UpdateMoving(FrameTime);
    }

    public void OnBeClick()
    {
        if (m_data.GetIsInWeak()) ZombieManager.Instance.send_zombie_clean_weak_c2s(m_data.p_id);
        else ZombieManager.Instance.send_zombie_click_kill_c2s(m_data.p_id);
    }

    public void SetShowInCamera(bool isshow)
    {
        if (m_isincamrea == isshow) return;
        m_isincamrea = isshow;
        m_zombieGo?.Active = isshow;
        // The head display stays hidden during a walk, even if the zombie comes into view.
        // StopWalking shows it again.
        m_headUI?.setVisible(isshow && !m_moveNeedMove);
    }

    /// <summary>Does nothing unless a script overrides it.</summary>
    public void SetIsInEditorBuildingMove(bool ismove) { }

    public override void ToDestroy()
    {
        HeadManager.Remove(ref m_headUI);
        base.ToDestroy();
        if (m_zombieGo.Exists()) m_zombieGo.Destroy();
        // Cleared so that later calls to WalkTo, MoveTo or Face do nothing.
        m_zombieGo = null;
    }

    protected override void OnLoaded(BaseModel model)
    {
        var node = model.p_ModelNode!;
        UtilsGame.SetObjectLayer(Layer.Zombie, node, onlySetObjLayer: true);
        node.PutInto(m_rotationGo);
        m_headUI = HeadManager.Instance.createZombieHead(model, m_data);
        // m_isincamrea starts as true, so this call changes something only while the floor editor
        // is open: the zombie then starts hidden.
        SetShowInCamera(!BuildingCityManager.Instance.GetIsInBuildingFloorEditor());
        InitStateAndPos();
    }

    void InitStateAndPos()
    {
        MoveTo(BuildingCityManager.Instance.GetZombiePosToWorldPos(m_data.p_pos));
        ShowState();
        m_headUI?.UpdateUI();
    }

    void ShowState()
    {
        switch ((Status)m_data.p_status)
        {
            case Status.ATTACK:
                PlayAttack();
                // Without a building there is nothing to face, so the zombie keeps its direction.
                if (BuildingManager.Instance.GetBuildingVo(m_data.GetAttackBuildingId()) is not { } building) break;
                Face(BuildingCityManager.Instance.GetZombiePosToWorldPos(building.p_start_coordinate));
                m_lastattacktime = 0;
                break;
            case Status.WAKE:
                SetAction("weak", null);
                break;
            // If idle is already playing, the case does not match, and the animation is not
            // restarted.
            case Status.IDLE or Status.INTERRUPT when !IsAction("idle"):
                SetAction("idle", null);
                break;
        }
    }

    /// <summary>
    /// Plays one attack and then idles until UpdateAttack starts the next one.
    /// </summary>
    void PlayAttack() => SetAction("attack", () => SetAction("idle", null));

    void UpdateAttack(int time)
    {
        if (!m_data.GetIsInAttack()) return;
        m_lastattacktime += time;
        // With an interval of 3000 and frames of 50 milliseconds, the attack repeats on every 60th
        // frame.
        if (m_lastattacktime < ActionMilliseconds) return;
        m_lastattacktime = 0;
        PlayAttack();
    }

    void MoveTo(Vector3 position)
    {
        m_zombieGo?.Position = position;
        m_headUI?.updatePos();
    }

    /// <summary>Ends the current walk, and resets the zombie to the state and position in its data.</summary>
    void StopWalking()
    {
        m_moveNeedMove = false;
        InitStateAndPos();
        m_headUI?.setVisible(m_isincamrea);
    }

    void WalkTo(Vector3 target)
    {
        if (m_zombieGo is null) return;
        m_headUI?.setVisible(false);
        if (!IsAction("walk")) SetAction("walk", null);
        m_moveNeedMove = true;
        m_moveTargetPos = target;
        m_durationTime = ActionMilliseconds;
        m_moveTime = 0;
        // The speed is in distance per millisecond, chosen so that the walk fills one action
        // interval: a distance of 6 in 3000 milliseconds gives 0.002, or 0.1 in a frame of 50.
        m_moveSpeed = Vector3.Distance(m_zombieGo.Position, target) / m_durationTime;
        Face(target);
    }

    /// <summary>Moves the zombie, but never past its target, even after a very long frame.</summary>
    void UpdateMoving(int time)
    {
        if (m_zombieGo is null) return;
        m_moveTime += time;
        var way = m_moveTargetPos - m_zombieGo.Position;
        // The walk ends on arrival or when its time is up, whichever comes first. The distance
        // check also keeps a zero vector, which has no direction, away from Normalize.
        if (way.Length() >= ArrivalDistance && m_moveTime < m_durationTime)
        {
            MoveTo(m_zombieGo.Position + Vector3.Normalize(way) * MathF.Min(m_moveSpeed * time, way.Length()));
            return;
        }
        StopWalking();
    }

    void Face(Vector3 point)
    {
        if (m_zombieGo is null || m_rotationGo is null) return;
        var way = point - m_zombieGo.Position;
        // Height is ignored, and a point directly above, below or at the zombie leaves the
        // direction unchanged. A target along +Z gives 0 degrees, and one along +X gives 90.
        if (way with { Y = 0 } != Vector3.Zero) m_rotationGo.WorldAngles = new Vector3(0, float.RadiansToDegrees(MathF.Atan2(way.X, way.Z)), 0);
    }
}
