/*
 * Steps one face mesh through a list of sprite names at a fixed rate. The constructor shows the
 * first sprite, Update advances the index, and updateFace looks the name up in the sheet and
 * passes the sprite to the mesh renderer. A finished sequence keeps its last sprite until rePlay.
 */
namespace Client;

/// <summary>A sequence of sprites on one mesh of a face.</summary>
sealed class WoSpriteRun
{
    readonly WoSpriteAnimation sheet;
    readonly WoSpriteAnimation.WoAnimSprite m_anim;
    readonly WoMeshRender m_mat;
    readonly string[] m_frameList;
    readonly string[] m_frameList2;
    string curFrame = "";
    int runIndex;
    float timeCounter;
    bool isEnd;

    public WoSpriteRun(WoSpriteAnimation sheet, WoSpriteAnimation.WoAnimSprite anim, WoMeshRender mesh)
    {
        this.sheet = sheet;
        m_anim = anim;
        m_mat = mesh;
        m_frameList = SplitNames(anim.frames);
        m_frameList2 = SplitNames(anim.frames2);
        updateFace();
    }

    public void Update(float seconds)
    {
        if (isEnd) return;
        timeCounter += seconds;
        // Moves on by at most one sprite per call and drops surplus time: at 10 fps, steps of 0.04
        // s change the sprite after 0.12 s.
        if (m_anim.fps <= 0 || timeCounter < 1f / m_anim.fps) return;
        timeCounter = 0;
        runIndex++;
        if (runIndex >= m_frameList.Length)
        {
            runIndex = m_anim.isLoop ? 0 : m_frameList.Length;
            isEnd = !m_anim.isLoop;
        }
        if (!isEnd) updateFace();
    }

    /// <summary>Restarts the sequence from its first sprite. A looping sequence goes on from its current sprite instead.</summary>
    public void rePlay()
    {
        isEnd = false;
        if (m_anim.isLoop) return;
        runIndex = 0;
        updateFace();
    }

    void updateFace()
    {
        if (runIndex >= m_frameList.Length || sheet.getSprite(m_frameList[runIndex]) is not { } sprite || sprite.name == curFrame) return;
        curFrame = sprite.name;
        var second = runIndex < m_frameList2.Length ? sheet.getSprite(m_frameList2[runIndex]) : null;
        m_mat.setSprite(sprite, sheet.TextureWidth, sheet.TextureHeight, second);
    }

    /// <summary>
    /// Splitting an empty string would give one empty name instead of no frames.
    /// </summary>
    static string[] SplitNames(string list) => list.Length == 0 ? [] : list.Split(',');
}
