namespace Client;

/// <summary>
/// Animates an experience bar. If the player has gained several levels, the bar is filled several times. A small image follows the end of the filled
/// part, and an effect plays each time the bar is full.
/// </summary>
public sealed class ExpChangebarTween : StepTween
{
    const int m_effectmaxtime = 10;

    readonly BarSound sound;
    UIProgressBar? m_changeBar;
    UIEffect? m_effect;
    UISprite? m_thumb;
    int p_changetimes;
    float m_startvalue, m_endvalue, m_durationtime;
    int? m_effecttime;
    Action? m_endaction;
    Action<float, int>? m_UpdataHandle;
    Action<int>? m_onceendaction;

    public ExpChangebarTween() => sound = new BarSound(this);

    /// <summary>The value at which the bar stops filling for now: 1 if there are more levels to fill, or else the final value.</summary>
    float Top => p_changetimes >= 1 ? 1 : m_endvalue;

    public void SetBarUI(UIProgressBar bar, UIEffect? effect, UISprite? thumb)
    {
        m_changeBar = bar;
        m_effect = effect;
        m_thumb = thumb;
    }

    /// <param name="times">The number of gained levels, each of which fills the bar once.</param>
    /// <param name="durationtime">The time for filling the whole bar.</param>
    /// <param name="UpdataHandle">Receives the value and the number of levels that are left.</param>
    /// <param name="onceendaction">Called each time the bar is full, with the number of levels that are left.</param>
    public void PlayForwad(float startval, float endval, int times, float durationtime, Action? endaction,
        Action<float, int>? UpdataHandle = null, Action<int>? onceendaction = null)
    {
        m_startvalue = startval;
        m_endvalue = endval;
        p_changetimes = times;
        m_durationtime = durationtime;
        m_endaction = endaction;
        m_UpdataHandle = UpdataHandle;
        m_onceendaction = onceendaction;
        m_effecttime = null;
        m_thumb?.Node.Active = true;
        PlaceThumb(startval);
        Begin();
        sound.Stop();
        if (startval != endval || times > 0) sound.Play();
    }

    /// <summary>Jumps to the end of the animation and calls the end action.</summary>
    public void PlayFinishi()
    {
        if (!m_isplaying) return;
        if (p_changetimes > 0) m_onceendaction?.Invoke(p_changetimes);
        p_changetimes = 0;
        End();
    }

    /// <summary>Stops the animation at the current value, without calling the end action.</summary>
    public void StopAction()
    {
        m_isplaying = false;
        m_thumb?.Node.Active = false;
        StopAudio();
    }

    public void StopAudio() => sound.Stop();

    protected override void OnUpdate()
    {
        if (m_changeBar is null) return;
        if (m_effecttime is { } held)
        {
            m_effecttime = held + 1 < m_effectmaxtime ? held + 1 : null;
            return;
        }
        base.OnUpdate();
    }

    protected override void Advance()
    {
        if (p_changetimes < 0)
        {
            End();
            return;
        }
        if (m_movetime > Top * m_durationtime)
        {
            if (--p_changetimes < 0) return;
            if (m_effect is not null)
            {
                m_effect.play();
                m_effecttime = 0;
            }
            (m_movetime, m_startvalue) = (0, 0);
            m_onceendaction?.Invoke(p_changetimes);
        }
        Draw();
    }

    protected override void onDestroyed() => StopAudio();

    void Draw()
    {
        if (Top <= m_startvalue) return;
        var value = EaseFuntion.QuadEaseInOut(m_movetime, m_startvalue, Top - m_startvalue, Top * m_durationtime);
        m_changeBar!.Value = value;
        m_UpdataHandle?.Invoke(value, p_changetimes);
        PlaceThumb(value);
    }

    void End()
    {
        m_changeBar!.Value = m_endvalue;
        StopAction();
        m_endaction?.Invoke();
    }

    void PlaceThumb(float value)
    {
        if (m_thumb?.Node.Parent is not { } parent || m_changeBar?.Foreground is not { } filling) return;
        var filled = m_changeBar.FullWidth * value;
        // Places the small image at the end of the filled part. The origin of the filling's sprite is its left end.
        m_thumb.Node.LocalPosition = parent.ToLocal(filling.Node.ToWorld(new Vector3(filled, 0, 0)));
        m_thumb.Node.LocalScale = new Vector3(MathF.Min(1, filled / m_thumb.Width), 1, 1);
    }
}
