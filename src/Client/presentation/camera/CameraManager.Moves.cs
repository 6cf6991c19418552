using System.Numerics;
using EffectType = Client.BaseCameraEffect.EffectType;

namespace Client;

// Moves of the world camera, and what is laid over its picture.
public sealed partial class CameraManager
{
    /// <summary>The move under way.</summary>
    public EffectType MainMoveType => EffectType.NULL;

    /// <summary>Starts what moves the camera from frame to frame.</summary>
    /// <param name="time">Milliseconds between two moves; 0 moves it every frame.</param>
    public void startEffects(int time) { }

    public void stopEffects() { }
    public void onSceneLeave() => clearAllAction();
    public void clearAllAction() { }
    public void ClearCurAction() { }

    public void setMainMove(BaseCameraEffect move, Action<EffectType>? finCall) => finCall?.Invoke(move.p_EffectType);
    public void clearCurMove(bool isCallFin) { }
    public void stopByType(EffectType stopType, bool isCallFin) { }

    /// <summary>A skill shows itself: the battle waits.</summary>
    public bool getCamearIsSkillMoving() => false;

    public void setMoveFollow(Node target, bool isCycle, bool fixRot) { }
    public void setMoveFollowWithRot(Node target) { }
    public void SetMoveFixFollow(Node target, Vector3 targetDir) { }
    public void SetMoveHorizontal(Node target, Vector3 targetDir) { }
    public void setMoveCircle(EffectType lastType) { }
    public void setMoveByAnimation(string clip, Action<EffectType>? finCall) => finCall?.Invoke(EffectType.ANIMATION);
    public void setMoveByPull(Vector3 pos, Vector3 euler, Action? pullfinCall, float durationtime) => pullfinCall?.Invoke();

    public bool setMoveReturn(Vector3 pos, Action<EffectType>? finCall)
    {
        finCall?.Invoke(EffectType.RETURN_BACK);
        return true;
    }

    public void setMoveBySkill(IReadOnlyList<int> moveids, Node? target1, Node? target2, Action<EffectType>? finCall) =>
        finCall?.Invoke(EffectType.SKILLCONTROLL);

    /// <param name="durationtime">Seconds.</param>
    public void setMoveTo(Vector3 pos, Vector3 euler, float durationtime, Action<EffectType>? finCall)
    {
        setConstentCameraPos(pos, euler, float.NaN);
        finCall?.Invoke(EffectType.MOVE_TO);
    }

    public void setPreSkillMove(Node target, Action<EffectType>? finCall) => finCall?.Invoke(EffectType.PRESKILL_CONTROLL);
    public void setCamerGyroEffect() { }

    public void setCameraAnimTarget(Node cameraanimform, Node targetform, string animname, bool needupdatemain, Action<EffectType>? finCall) =>
        finCall?.Invoke(EffectType.ANIM_TARGET);

    public void setMoveByCreatureController(Node cameraController, ActionController controller, string clip, float fov, Action<EffectType>? finCall, bool needback) =>
        finCall?.Invoke(EffectType.CREATURE_CONTROLL);

    public void setMoveCircleAngle(float x, float y) { }
    public void StartLeftRightMove() { }
    public void StopLeftRightMove() { }
    public void onStartMove() { }
    public void onStopMove() { }

    public void startAddationEffect(BaseCameraEffect eff) { }
    public void clearAddationEffetByType(EffectType type) { }
    public void clearAllEffet() { }

    /// <param name="duration">Milliseconds.</param>
    /// <param name="shakeRangeMM">Thousandths of a tile.</param>
    /// <param name="shakeFrequency">Milliseconds of one swing.</param>
    public void ShakeScreen(CameraShakeEffect.ShakeType type, int duration, int shakeRangeMM, int shakeFrequency) { }

    public void StopShakeScreen() { }
    public bool hasShakeEffect() => false;
    public void StopBlur() { }
    public void StartPostEffect(EffectType ptype, float duration, params object[] args) { }

    public void BlackScreen(int type, float durationtime, int animId, Action? callback) => callback?.Invoke();
    public void ShowBlackScreen() { }
    public void StopBlackByType(int blacktype) { }
    public void StopBlack() { }
    public void ShowKillSkillCamera() { }
    public void StopKillSkill() { }
}
