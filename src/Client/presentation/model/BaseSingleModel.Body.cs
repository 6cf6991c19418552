namespace Client;

// The visible parts. The first skinned mesh is the body, and all other meshes are attached to it.
public sealed partial class BaseSingleModel
{
    SkinView? m_mainbodyRender;
    SkinView[] m_attachRenders = [];
    MeshView[] m_attachMeshRenders = [];
    DyedMesh? dyed;

    /// <summary>All visible parts, in the order that <see cref="setAllMatrials"/> expects.</summary>
    IEnumerable<MeshView> Renderers
    {
        get
        {
            if (m_mainbodyRender.Exists()) yield return m_mainbodyRender;
            foreach (var view in m_attachMeshRenders) yield return view;
            foreach (var view in m_attachRenders) yield return view;
        }
    }

    public SkinView? getBodyRender() => m_mainbodyRender;

    public List<Material> getAllMatrials() => [.. Renderers.Select(view => view.Material ??= new Material(CreatureDefine.SHADER_CHARACTER_COMMON_NAME2))];

    public void setAllMatrials(IReadOnlyList<Material> materials)
    {
        foreach (var (view, material) in Renderers.Zip(materials)) view.Material = material;
    }

    public void setVisble(bool v)
    {
        foreach (var view in Renderers) view.Enabled = v;
        p_BoneRoot?.Active = v;
        m_isvisible = v;
        ShowEffects();
    }

    /// <summary>Adds the model's current pose to a ghost.</summary>
    public bool backGhostMesh(FlyGhostMesh.GhostMeshInstance ghost)
    {
        if (!m_mainbodyRender.Exists() || IsDestroyed) return false;
        m_mainbodyRender.Bake(ghost._bodyMesh, ghost.position, ghost.rotation);
        foreach (var attached in m_attachRenders) attached.Bake(ghost._bodyMesh, ghost.position, ghost.rotation);
        return true;
    }

    /// <summary>Dyes a part of the clothes, or removes its dye if mix is null.</summary>
    public void Dye(int index, Vector4[]? mix)
    {
        if (mix is not null && m_mainbodyRender is { Mesh: not null }) dyed ??= new DyedMesh(m_mainbodyRender);
        dyed?.Dye(index, mix);
    }

    void SortRenderers()
    {
        var skins = new List<SkinView>();
        foreach (var skin in p_Node!.GetAll<SkinView>(includeInactive: true))
        {
            if (row.showskin.Contains(skin.Node.Name)) skin.Node.Active = false;
            else skins.Add(skin);
        }
        m_mainbodyRender = skins.FirstOrDefault();
        m_attachRenders = [.. skins.Skip(1)];
        var shadow = UtilsGame.GetChild(p_Node, CreatureDefine.SHADOW_NAME)?.GetAll<MeshView>(includeInactive: true).FirstOrDefault();
        m_attachMeshRenders = [.. p_Node.GetAll<MeshView>(includeInactive: true).Where(view => view is not SkinView && view != shadow)];
    }
}
