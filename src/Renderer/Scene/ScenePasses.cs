namespace Renderer;

/// <summary>Draws everything that was gathered for one view: shadows, solid bodies and their outlines, transparent objects and sparks.</summary>
sealed class ScenePasses(SceneGatherer gathered, EffectPainter effects) : IDisposable
{
    readonly ScenePrograms programs = new();
    readonly uint page = Gl.MakeVertexArray();

    public int View { get; set; }
    public bool IsMirrored { get; set; }
    public bool PerVertexLighting { get; set; }
    public int Calls { get; private set; }
    /// <summary>The texture with the shadows on the ground. It has the same proportions as the view.</summary>
    public uint ShadowMask { get; set; }

    public bool HasFlash
    {
        set => programs.HasFlash = value;
    }

    public bool CanDrawShadows => programs.Shadow.HasBothVersions;

    public void BeginFrame() => Calls = 0;

    public void DrawShadows(in SceneUniforms uniforms)
    {
        // Draws both sides of all faces, without depth or blending. The mask only stores shadow or no shadow, so overlaps do not get darker.
        Gl.DisableDepthTest();
        Gl.DisableCulling();
        Gl.DisableBlending();
        DrawRigid(gathered.ShadowCasters, programs.Shadow.Rigid, uniforms, inkOnly: false);
        DrawSkinned(gathered.ShadowCasters, programs.Shadow.Skinned, uniforms, inkOnly: false);
        Gl.EnableCulling();
        Gl.EnableDepthTest();
    }

    public void DrawBackdrop(in SceneUniforms uniforms, bool hasSky)
    {
        Gl.EnableDepthTest();
        Gl.EnableDepthMask();
        CullBackFaces();
        Gl.DisableBlending();
        DrawSolid(uniforms);
        if (uniforms.Heights.Y > 0) Gl.SetColorMask(true, false);
        if (hasSky) DrawSky(uniforms);
        Gl.EnableBlending();
        DrawFlat(uniforms);
        Gl.SetColorMask(true, true);
    }

    void DrawSolid(in SceneUniforms uniforms)
    {
        foreach (var batch in gathered.Seen.Solid) Draw(batch, batch.First, batch.Count, uniforms);
    }

    /// <summary>Draws the sky after all solid objects, so that only its visible parts are painted.</summary>
    public void DrawSky(in SceneUniforms uniforms)
    {
        if (programs.Sky is not { } sky) return;
        Gl.DisableDepthMask();
        Gl.DisableCulling();
        sky.Use(uniforms, View);
        PostEffects.DrawFullScreen(page, Textures.White);
        Calls++;
        Gl.EnableCulling();
        Gl.EnableDepthMask();
    }

    public void DrawBodies(in SceneUniforms uniforms)
    {
        CullBackFaces();
        Gl.DisableBlending();
        Gl.BindTexture(1, ShadowMask);
        var seen = gathered.Seen;
        DrawSolid(uniforms);
        foreach (var skin in seen.SkinnedItems)
        {
            if (!skin.Material.IsTransparent) Draw(skin, uniforms);
        }
        if (effects.HasSolid && programs.GetRigidProgram(Paint.Lit, isPlain: true, PerVertexLighting) is { } lit)
        {
            lit.Use(uniforms, View);
            lit.SetLook(MaterialLook.Plain);
            Gl.BindTexture(0, Textures.White);
            effects.DrawSolid(seen.Instances, gathered.WorldPose);
            Calls++;
        }
    }

    public void DrawOutlines(in SceneUniforms uniforms)
    {
        if (IsMirrored) Gl.CullFront();
        else Gl.CullBack();
        DrawRigid(gathered.Seen, programs.Ink.Rigid, uniforms, inkOnly: true);
        DrawSkinned(gathered.Seen, programs.Ink.Skinned, uniforms, inkOnly: true);
        CullBackFaces();
    }

    /// <summary>Culls back faces. The engine's front faces are clockwise, which OpenGL treats as back faces.</summary>
    void CullBackFaces()
    {
        if (IsMirrored) Gl.CullBack();
        else Gl.CullFront();
    }

    public void DrawTransparent(in SceneUniforms uniforms)
    {
        Gl.EnableBlending();
        DrawFlat(uniforms);
        foreach (var veil in gathered.Seen.Transparent) Draw(veil, uniforms);
        if (effects.HasSparks && programs.Sparks is { } sparks)
        {
            Gl.DisableDepthMask();
            Gl.DisableCulling();
            // Premultiplied alpha lets one draw call contain both kinds of sparks: most have an alpha of 0 and only add light, others cover the
            // background.
            Gl.SetBlending(Blending.Premultiplied);
            sparks.Use(uniforms, View);
            Gl.BindTexture(0, Textures.Of(EffectSprites.Atlas));
            effects.DrawSparks();
            Calls++;
            Gl.EnableCulling();
            Gl.EnableDepthMask();
        }
    }

    void DrawFlat(in SceneUniforms uniforms)
    {
        if (gathered.Seen.Flat.Count == 0) return;
        Gl.DisableDepthMask();
        foreach (var batch in gathered.Seen.Flat)
        {
            SetBlending(batch.Material.Kind.Paint == Paint.Additive);
            Draw(batch, batch.First, batch.Count, uniforms);
        }
        Gl.EnableDepthMask();
    }

    void Draw(in TransparentItem veil, in SceneUniforms uniforms)
    {
        var material = veil.Batch?.Material ?? gathered.Seen.SkinnedItems[veil.Index].Material;
        SetBlending(material.Kind.Paint == Paint.Additive);
        if (material.Kind.Paint == Paint.Lit)
        {
            // Draws only the depth first, and then the colours. Otherwise, the inside of a body that fades out would be visible.
            Gl.SetColorMask(false, false);
            DrawOnce(veil, uniforms);
            Gl.SetColorMask(true, true);
            DrawOnce(veil, uniforms);
            return;
        }
        Gl.DisableDepthMask();
        DrawOnce(veil, uniforms);
        Gl.EnableDepthMask();
    }

    void DrawOnce(in TransparentItem veil, in SceneUniforms uniforms)
    {
        if (veil.Batch is { } batch) Draw(batch, batch.First + veil.Index, 1, uniforms);
        else Draw(gathered.Seen.SkinnedItems[veil.Index], uniforms);
    }

    void Draw(Batch batch, int first, int count, in SceneUniforms uniforms)
    {
        if (programs.GetRigidProgram(batch.Material.Kind.Paint, batch.Material.IsPlain, PerVertexLighting) is not { } program) return;
        Prepare(program, batch.Material, uniforms);
        batch.Mesh.Draw(gathered.Seen.Instances, first, count);
        Calls++;
    }

    void Draw(in SkinnedItem skin, in SceneUniforms uniforms)
    {
        if (programs.GetSkinnedProgram(skin.Material.Kind.Paint, skin.Material.IsPlain, PerVertexLighting) is not { } program) return;
        Prepare(program, skin.Material, uniforms);
        program.SetBones(gathered.Seen.Bones(skin));
        skin.Mesh.Draw(null, 0, 1);
        Calls++;
    }

    void Prepare(SceneProgram program, MaterialState material, in SceneUniforms uniforms)
    {
        program.Use(uniforms, View);
        program.SetLook(material.Kind.NeedsLamps ? material.Look with { Tint = new Vector4(1, 1, 1, gathered.Lamps) } : material.Look);
        Gl.BindTexture(0, Textures.Of(material.Picture));
    }

    void DrawRigid(DrawSet set, SceneProgram? program, in SceneUniforms uniforms, bool inkOnly)
    {
        if (program is null) return;
        foreach (var batch in set.Solid)
        {
            if (inkOnly && !batch.Material.Kind.HasOutline) continue;
            program.Use(uniforms, View);
            batch.Mesh.Draw(set.Instances, batch.First, batch.Count);
            Calls++;
        }
    }

    void DrawSkinned(DrawSet set, SceneProgram? program, in SceneUniforms uniforms, bool inkOnly)
    {
        if (program is null) return;
        foreach (var skin in set.SkinnedItems)
        {
            if (skin.Material.IsTransparent || inkOnly && !skin.Material.Kind.HasOutline) continue;
            program.Use(uniforms, View);
            program.SetBones(set.Bones(skin));
            program.SetGroundHeight(new Vector4(skin.GroundHeight, 0, 0, 0));
            skin.Mesh.Draw(null, 0, 1);
            Calls++;
        }
    }

    static void SetBlending(bool added) => Gl.SetBlending(added ? Blending.Additive : Blending.Straight);

    public void Dispose()
    {
        programs.Dispose();
        Gl.DeleteVertexArray(page);
    }
}
