/*
 * Plays one named animation at a time by running a WoSpriteRun for each of its sequences whose
 * mesh was found. playAnim replaces the runs, and Update advances them until animTime has passed,
 * then repeats or drops them.
 */
namespace Client;

/// <summary>Plays the animations of one part of a face.</summary>
sealed class WoSpriteSingleAnimator
{
    readonly WoSpriteAnimation _Anims;
    readonly Dictionary<string, WoMeshRender> m_renders = [];
    readonly List<WoSpriteRun> runframeList = [];
    WoSpriteAnimation.WoAnims? currentAnims;
    float runTime;

    public WoSpriteSingleAnimator(WoSpriteAnimation anims, Node model)
    {
        _Anims = anims;
        // Makes one renderer per mesh and keeps it, since WoMeshRender takes the mesh's current
        // UVs as its base. After setSprite, these are already shifted.
        foreach (var path in anims.animations.SelectMany(anim => anim.animSprits).Select(sprite => sprite.goName).Distinct())
        {
            if (model.Find(path)?.Get<MeshView>() is { Mesh: not null } mesh) m_renders[path] = new WoMeshRender(mesh);
        }
    }

    public int Partkey => _Anims.partKey;

    public void playAnim(string name)
    {
        if (_Anims.animations.Find(anim => anim.animName == name) is not { } found) return;
        // Ignores a repeated request for the idle animation, which must not restart.
        if (found == currentAnims && name == WoSpriteAnimator.IDLE) return;
        currentAnims = found;
        runTime = 0;
        runframeList.Clear();
        foreach (var sprite in found.animSprits)
        {
            if (m_renders.TryGetValue(sprite.goName, out var mesh)) runframeList.Add(new WoSpriteRun(_Anims, sprite, mesh));
        }
    }

    public void Update(float seconds)
    {
        if (currentAnims is null) return;
        runTime += seconds;
        foreach (var run in runframeList) run.Update(seconds);
        if (runTime < currentAnims.animTime) return;
        runTime = 0;
        if (currentAnims.isLoop)
        {
            // Restarts the runs that do not loop: with an animTime of 3, four frames at 10 fps
            // take 0.4 s, then the last sprite stays until 3 s.
            foreach (var run in runframeList) run.rePlay();
            return;
        }
        currentAnims = null;
        runframeList.Clear();
    }
}
