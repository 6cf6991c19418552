/*
 * Keeps a fighter's logical position and yaw and copies them to the figure, if there is one. Walk
 * and setTrunData only store a goal; moveUpdate then advances walk and turn with each call and
 * runs onMoveFininshed when both are done. bckPosOnStartBattle must store the home position before
 * the fighter can return to it. m_ishadmove tells whether the fighter is away from home, which
 * decides whether a return needs a walk and whether the fighter faces forward at the end.
 */
using static Shared.BattleDefine;

namespace Client;

// The fighter's position and direction. Fighters only leave their position for short walks, each of which takes a fixed time.
public sealed partial class BattleBaseController
{
    const float FullTurn = 360, AngleTolerance = 0.0001f;
    /// <summary>
    /// A remaining distance below this is not worth a walk; see isTargetInRange.
    /// </summary>
    const int MinWalkDistance = 1000;

    int m_radius;
    bool m_needratate;

    Vector3Ext m_location;
    float m_yaw;

    // The fighter's home position and direction
    bool m_hasBckPos;
    /// <summary>
    /// Valid only once m_hasBckPos is set. Until then, GetBackPos returns the current position
    /// instead.
    /// </summary>
    Vector3Ext m_posBck;
    float m_dirBck;
    /// <summary>The position to which the fighter returns after stepping aside.</summary>
    Vector3Ext m_moveMissBackPos;

    // The current walk: its destination and speed, and its times in milliseconds
    bool m_moveNeedMove;
    Vector3Ext m_moveTargetPos;
    /// <summary>
    /// The speed is in units of position per millisecond, as a whole number.
    /// </summary>
    int m_moveSpeed, m_durationTime, m_moveTime;

    // The turn that the figure is making at the moment
    bool m_moveNeedTrun;
    float m_moveTrunAngle;

    /// <summary>
    /// Set by every Walk. Methods that bring the fighter back must therefore clear it after calling
    /// Walk, not before.
    /// </summary>
    bool m_ishadmove;
    /// <summary>
    /// Remembers during the way back that a skill has ended, so that onSkillBackEnd runs on
    /// arrival.
    /// </summary>
    bool m_isskillendback;

    public Vector3Ext p_movedir { get; private set; }
    /// <summary>
    /// Also true while the fighter only turns on the spot.
    /// </summary>
    public bool isMoving => m_moveNeedMove || m_moveNeedTrun;
    public bool GetIsNeedRotate => m_needratate;
    public bool GetIsSkillEndBack => m_isskillendback;
    public bool GetIsHadMove => m_ishadmove;
    /// <summary>The fighter's direction, in degrees from +z towards +x.</summary>
    public float p_yaw => m_yaw;

    /// <summary>
    /// When heroes enter a battle from behind, they start at this distance from their position in the formation, in thousandths of a tile.
    /// </summary>
    const int WILD_BORN_DISTANCE = 7000;

    /// <summary>
    /// Without a model entry, the radius is 0 and the fighter needs no rotation.
    /// </summary>
    void initMove()
    {
        var model = model_config.Instance.FindById(p_data.getValueInt32(AttrKeyDefine.ATTR_CLOTH_DISPLAYID));
        (m_radius, m_needratate) = (model?.radius ?? 0, model?.needrotate == 1);
        MoveToFormation();
    }

    /// <summary>
    /// The boss's place matters only to members of its own team; for the others, 0 is passed.
    /// </summary>
    public Vector3Ext FormationPosition =>
        BattleFormation.PositionOf(p_teamIndex, p_locationIndex, p_core.p_bossController is { } boss && boss.p_teamIndex == p_teamIndex ? boss.p_locationIndex : 0);

    /// <summary>
    /// Moves the fighter to its position in the team's formation. In battles that the heroes enter from behind, moves the heroes behind their
    /// positions instead.
    /// </summary>
    public void MoveToFormation()
    {
        var (yaw, isFromBehind) = (BattleFormation.FacingOf(p_teamIndex), p_core.Rules.HeroesEnterFromBehind && p_teamIndex == BATTLE_TEAM_ATTACK_INDEX);
        setLogicLocation(isFromBehind ? FormationPosition - ForwardOffset(WILD_BORN_DISTANCE, yaw) : FormationPosition);
        SetYaw(yaw);
    }

    public Vector3Ext getLogicLocation() => m_location;
    public Vector3Ext GetBackPos() => m_hasBckPos ? m_posBck : m_location;

    /// <summary>Returns the point in front of the home position where an attacker stops.</summary>
    public Vector3Ext GetPosByRadius() => GetBackPos() + ForwardOffset(m_radius, m_dirBck);

    /// <summary>
    /// Only the first call has an effect. It is also the only place that sets m_moveMissBackPos; a
    /// restart renews just the home position and direction.
    /// </summary>
    void bckPosOnStartBattle()
    {
        if (m_hasBckPos) return;
        m_hasBckPos = true;
        m_moveMissBackPos = m_location;
        bckPosOnReStartBattle();
    }

    void bckPosOnReStartBattle() => (m_posBck, m_dirBck) = (m_location, m_yaw);

    void procMoveToTarget(Vector3Ext facing, int moveFx)
    {
        // Must come before startMoveEffect, because Walk clears the old movement and would stop
        // the new effect.
        Walk(caclSkillToPos(), ATTACK_MOVE_TIME_MS, ActionNameDefine.ACTION_FORWARD, facing);
        startMoveEffect(moveFx);
    }

    /// <summary>
    /// Steps back from the current position, while procMoveToBeGuard steps back from home.
    /// </summary>
    void procMoveToMiss() => Walk(m_location - ForwardOffset(ATTACK_MOVE_TO_MISS_TARGET_DISTANCE, m_yaw), ATTACK_MOVE_TO_MISS_TARGET_TIME_MS, ActionNameDefine.ACTION_BACKWARD);
    void procMoveToBeGuard() => Walk(GetBackPos() - ForwardOffset(ATTACK_MOVE_TO_MISS_TARGET_DISTANCE, m_yaw), ATTACK_MOVE_TO_MISS_TARGET_TIME_MS, ActionNameDefine.ACTION_BACKWARD);

    void procMoveBackMiss(bool immediately)
    {
        if (immediately)
        {
            setLogicLocation(m_moveMissBackPos);
            clearMoveData();
        }
        else
        {
            Walk(m_moveMissBackPos, ATTACK_MOVE_BACK_TIME_MS, ActionNameDefine.ACTION_FORWARD);
        }
        m_ishadmove = false;
    }

    /// <summary>Lets the fighter enter from behind, as a substitute.</summary>
    public void PlaySubstituteAction()
    {
        // Places the fighter behind its current position first, then lets it walk to the stored
        // home position.
        setLogicLocation(m_location - ForwardOffset(MOVE_TO_MONSTERAPPEAR_DISTANCE, m_yaw));
        Walk(m_posBck, MOVE_TO_MONSTERAPPEAR_TME_MS, ActionNameDefine.ACTION_FORWARD);
        m_ishadmove = false;
    }

    /// <summary>
    /// If a walk starts, the end of the skill is handled on arrival. Otherwise, whether the jump
    /// was immediate or the fighter never left, it is handled at once.
    /// </summary>
    public void returnToBckPos(bool immediately, bool isgoforward, bool isskillend)
    {
        m_isskillendback = isskillend;
        if (immediately)
        {
            if (m_hasBckPos) setLogicLocation(m_posBck);
            setActionIdle();
        }
        else if (m_hasBckPos && GetIsHadMove)
        {
            Walk(m_posBck, ATTACK_MOVE_BACK_TIME_MS, isgoforward ? ActionNameDefine.ACTION_FORWARD : ActionNameDefine.ACTION_BACKWARD);
            m_ishadmove = false;
            return;
        }
        if (m_isskillendback) onSkillBackEnd();
    }

    void onSkillBackEnd()
    {
        // Cleared so that the end of the skill is handled only once.
        m_isskillendback = false;
        UpdateSkillCdShow(false);
    }

    void Walk(Vector3Ext target, int time, string action, Vector3Ext? facing = null)
    {
        m_ishadmove = true;
        if (!isAction(action)) setAction(action);
        // Resets the previous walk and turn, so the new values and the turn at the end must be set
        // after it.
        clearMoveData();
        m_moveNeedMove = true;
        m_moveTargetPos = target;
        m_durationTime = time;
        // The walk has a pause at both ends, so only the time between them counts; Max avoids a
        // division by 0. The division drops the remainder: 3100 units in 300 ms give a speed of
        // 10, which covers 3000. UpdateWalk makes up the rest at the end.
        m_moveSpeed = Vector3Ext.Distance(target, m_location) / Math.Max(1, time - 2 * ATTACK_MOVE_DELAY_TIME_MS);
        if (facing is { } point) setTrunData(point);
    }

    void clearMoveData()
    {
        stopMoveEffect();
        m_moveNeedMove = m_moveNeedTrun = false;
        m_moveTargetPos = default;
        m_moveSpeed = m_durationTime = m_moveTime = 0;
        m_moveTrunAngle = 0;
    }

    void moveUpdate(int FrameTime)
    {
        if (!isMoving) return;
        if (m_moveNeedMove) UpdateWalk(FrameTime);
        if (m_moveNeedTrun) UpdateRotation(FrameTime);
        // Checked again because the updates above may just have ended the last movement. This way
        // the final steps run once, and only when walk and turn are both finished.
        if (!isMoving) onMoveFininshed();
    }

    /// <summary>Continues the walk. To match the animation, the fighter does not move in the first and the last moments of the walk.</summary>
    void UpdateWalk(int FrameTime)
    {
        m_moveTime += FrameTime;
        if (m_moveTime < ATTACK_MOVE_DELAY_TIME_MS) return;
        var way = m_moveTargetPos - m_location;
        var left = way.magnitude();
        // In the last pause neither branch applies, so the fighter stands still until the full
        // time is over.
        if (left != 0 && m_moveTime < m_durationTime - ATTACK_MOVE_DELAY_TIME_MS)
        {
            // The step is limited to the distance left, so the fighter cannot overshoot.
            setLogicLocation(m_location + way.normalized * Math.Min(m_moveSpeed * FrameTime, left) / 1000);
        }
        else if (m_moveTime >= m_durationTime)
        {
            // Sets the exact destination, whatever rounding or uneven frames have left over.
            setLogicLocation(m_moveTargetPos);
            m_moveNeedMove = false;
        }
    }

    void UpdateRotation(int FrameTime)
    {
        // Tested before turning, so a turn ends in the update after the one that reaches the
        // angle.
        if (isTurnFininshed(m_moveTrunAngle))
        {
            SetYaw(m_moveTrunAngle);
            m_moveNeedTrun = false;
            return;
        }
        var current = NormalizeAngle(m_yaw);
        var left = m_moveTrunAngle - current;
        // Chooses the shorter way round. From 350 to 10 degrees, the difference of -340 becomes
        // 20, so the fighter turns through 0 rather than backwards.
        if (left > FullTurn / 2) left -= FullTurn;
        else if (left < -FullTurn / 2) left += FullTurn;
        SetYaw(current + MathF.CopySign(Math.Min(CreatureDefine.ROTATE_SPEED * FrameTime, MathF.Abs(left)), left));
    }

    void onMoveFininshed()
    {
        if (m_isskillendback) onSkillBackEnd();
        clearMoveData();
        // In other states the current animation continues, since arriving must not interrupt it.
        if (Statu.getStatu() is BattleStatu.STATU_MISS or BattleStatu.STATU_IDLE or BattleStatu.STATU_BEGUARD or BattleStatu.STATU_MOTIONLESS) setActionIdle();
        // After a way back, the flag is already cleared and the fighter turns to the front. After
        // a way out, it keeps its direction.
        if (!m_ishadmove) FaceForward();
    }

    public void lookAt(Vector3Ext position, bool immediately)
    {
        if (immediately) SetYaw(NormalizeAngle(CaclLookAngleY(position)));
        else setTrunData(position);
    }

    public bool isNeedTurn(Vector3Ext lookPos) => !isTurnFininshed(CaclLookAngleY(lookPos));
    public void resumeRotation() => SetYaw(m_dirBck);

    void setTrunData(Vector3Ext lookPos) => (m_moveNeedTrun, m_moveTrunAngle) = (true, NormalizeAngle(CaclLookAngleY(lookPos)));

    /// <summary>
    /// A point straight to the side at +x gives 90 degrees and one at -x gives -90, which callers
    /// normalize to 270. For the fighter's own position there is no direction, so the current yaw
    /// is kept.
    /// </summary>
    float CaclLookAngleY(Vector3Ext lookPos)
    {
        var (x, z) = (lookPos.x - m_location.x, lookPos.z - m_location.z);
        return x == 0 && z == 0 ? m_yaw : (float)(Math.Atan2(x, z) * 180 / Math.PI);
    }

    bool isTurnFininshed(float wanAngle) => MathF.Abs(NormalizeAngle(wanAngle) - NormalizeAngle(m_yaw)) <= AngleTolerance;

    /// <summary>
    /// Stops short of the target by the skill's range: with the target 5000 away and a range of
    /// 1500, the walk covers 3500. The direction counts in thousandths, hence the division by 1000.
    /// </summary>
    Vector3Ext caclSkillToPos()
    {
        updateMoveDir();
        return m_location + p_movedir * getDistanceToTargetMM() / 1000;
    }

    /// <summary>
    /// The height is ignored, so fighters move horizontally.
    /// </summary>
    void updateMoveDir() => p_movedir = ((m_skillTargetPos - m_location) with { y = 0 }).normalized;
    int getDistanceToTargetMM() => Vector3Ext.Distance(m_skillTargetPos, m_location) - m_skillMoveRangeMM;
    /// <summary>
    /// With the target 2400 away and a range of 1500, the missing 900 are below the minimum and
    /// count as in range.
    /// </summary>
    bool isTargetInRange() => Math.Max(0, getDistanceToTargetMM()) < MinWalkDistance;

    /// <summary>
    /// The position is kept even without a figure, so the battle's logic does not depend on one.
    /// </summary>
    void setLogicLocation(Vector3Ext position)
    {
        m_location = position;
        p_creature?.setPosition(position, true);
    }

    void SetYaw(float yaw)
    {
        m_yaw = yaw;
        // During a helpful skill, the figure keeps its home direction, while m_yaw still changes
        // for the calculations.
        p_creature?.setRotationY(IsCastingHelpfulSkill ? m_dirBck : yaw);
    }

    /// <summary>
    /// Yaw 0 points to +z and 90 to +x, so a distance of 7000 at 90 degrees gives x = 7000 and z =
    /// 0.
    /// </summary>
    static Vector3Ext ForwardOffset(int distance, float yaw)
    {
        var (sin, cos) = Math.SinCos(yaw * Math.PI / 180);
        return new((int)Math.Floor(distance * sin), 0, (int)Math.Floor(distance * cos));
    }

    /// <summary>
    /// Brings an angle into the range from 0 to below 360: -90 becomes 270, and 450 becomes 90.
    /// </summary>
    static float NormalizeAngle(float angle)
    {
        angle %= FullTurn;
        return angle < 0 ? angle + FullTurn : angle;
    }
}
