using System.Numerics;

namespace Client;

/// <summary>An effect by its row in the table of effects. It shows nothing yet, and is there as soon as it is asked for.</summary>
public sealed class BaseEffect(int effectId)
{
    public int p_effectId { get; } = effectId;

    /// <summary>100 once all its assets are there.</summary>
    public int p_loadPercent { get; set; } = 100;

    /// <summary>Ends with the place in which it was made.</summary>
    public bool p_autoClearOnSceneLoad { get; set; } = true;

    /// <summary>Goes on until it is ended.</summary>
    public bool p_isLoop { get; private set; }

    public Node? p_effect { get; private set; }

    /// <summary>One of <see cref="EffectDefine"/>.</summary>
    public int state { get; private set; } = EffectDefine.LOADED;

    public bool getIsRunning() => state == EffectDefine.RUNNING;

    /// <summary>Starts now, or as soon as the effect is there.</summary>
    /// <param name="showCall">Called once: at the start, or when it is clear that nothing will ever show. Models and battles wait for it.</param>
    /// <param name="ignoreinnerscale">Scales the whole but not its particles.</param>
    public void play(Action? showCall = null, float scale = 1, float speed = 1, bool ignoreinnerscale = false)
    {
        state = EffectDefine.RUNNING;
        showCall?.Invoke();
    }

    /// <summary>Ends with what the effect has for its end, or at once.</summary>
    public void endAndDispose(bool immediately = false) => state = EffectDefine.RUBBISH;

    public void Remove() => state = EffectDefine.RUBBISH;

    public void pause() { }
    public void resume() { }
    public void playAction() { }
    public void rePlay() { }
    public void stopSound() { }
    public void setDisplay(bool display) { }
    public void setParent(Node? parent) { }
    public void setWorldPos(Vector3 position) { }
    public void setPosition(Vector3 position) { }
    public void setPosAndRot(Node node) { }
    public void setLocalEulerAngle(Vector3 euler) { }
    public void setLayer(string layer) { }
    public void setColor(Color color) { }
    public void resetScale(float scale, bool isOnlyParticle = false) { }
    public void UpdateShowLevel(int level) { }

    /// <summary>Lets the ray of an effect grow towards a node.</summary>
    public void setTargetPos(Node? target) { }

    /// <summary>2 for rays, 3 for effects with levels.</summary>
    public int GetEffectDisplayType() => 0;

    public bool GetConsiderModelSize() => false;
}
