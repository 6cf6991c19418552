namespace Client;

/// <summary>Shows sprites, one at a time, on a mesh that is part of a character's face.</summary>
sealed class WoMeshRender
{
    readonly Material? m_mat;
    readonly Mesh? m_mesh;
    readonly Vector2[] uv_bck = [];

    public WoMeshRender(MeshView view)
    {
        if (view is SkinView)
        {
            m_mat = view.Material = view.Material?.Copy() ?? new Material(CreatureDefine.SHADER_CHARACTER_COMMON_NAME2);
            return;
        }
        // Copies the mesh, since other models share it but have different faces.
        view.Mesh = m_mesh = new Mesh(view.Mesh!.Name) { Vertices = [.. view.Mesh.Vertices], Indices = view.Mesh.Indices };
        uv_bck = Array.ConvertAll(m_mesh.Vertices, vertex => vertex.Uv);
    }

    public void setSprite(WoSpriteAnimation.FaceSprite sprite, int width, int height, WoSpriteAnimation.FaceSprite? sprite2)
    {
        if (m_mat is not null)
        {
            m_mat.Set("_MainTex_ST", TextureRegionOf(sprite, width, height));
            if (sprite2 is not null) m_mat.Set("_MainTex2_ST", TextureRegionOf(sprite2, width, height));
            return;
        }
        for (var i = 0; i < uv_bck.Length; i++)
            m_mesh!.Vertices[i].Uv = new Vector2((sprite.x + uv_bck[i].X * sprite.width) / width, 1 - (sprite.y + uv_bck[i].Y * sprite.height) / height);
        m_mesh!.Changed();
    }

    /// <summary>
    /// Returns the part of the texture that contains the sprite, as a scale and an offset. The texture's origin is the lower left corner.
    /// </summary>
    static Vector4 TextureRegionOf(WoSpriteAnimation.FaceSprite sprite, float width, float height) => new(
        sprite.width / width, sprite.height / height, sprite.x / width, 1 - (sprite.height + sprite.y) / height);
}
