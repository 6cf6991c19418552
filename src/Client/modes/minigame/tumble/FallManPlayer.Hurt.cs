/*
 * Blinks the character between red and white with a timer: PlayHurt restarts the sequence, and
 * UpdateHurt, which UpdateAction calls, advances it by the frame time.
 */
namespace Client;

// The red flashes after the player is hurt.
public sealed partial class FallManPlayer
{
    const int m_playinghurttotaltimes = 5;
    const float m_playinghurtchangetime = 0.1f;

    static readonly Color red = Color.Parse("FF0000");

    bool m_isplayinghurt;
    int m_playinghurtindex;
    float m_playinghurttime;

    public void PlayHurt()
    {
        SoundManager.Instance.playUIEffectSound("UI_game_beji.mp3");
        (m_isplayinghurt, m_playinghurtindex, m_playinghurttime) = (true, 0, 0);
    }

    void UpdateHurt()
    {
        if (!m_isplayinghurt) return;
        m_playinghurttime += World.Clock.Delta;
        if (m_playinghurttime <= m_playinghurtchangetime) return;
        m_playinghurttime = 0;
        m_playinghurtindex++;
        // Steps 1, 3 and 5 are red, 2 and 4 white; step 6 ends the sequence in white.
        m_isplayinghurt = m_playinghurtindex <= m_playinghurttotaltimes;
        m_player.Color = m_isplayinghurt && m_playinghurtindex % 2 == 1 ? red : Color.White;
    }
}
