namespace Client;

/// <summary>Loads the assets of models. If a model is missing, a box replaces it, so that code that waits for the model can continue.</summary>
static class ModelAssets
{
    static readonly Vector3 boxSize = new(0.8f, 1.6f, 0.8f);

    /// <summary>Loads a model's template and animation states. The callback always runs, and gets null for missing assets.</summary>
    public static void Load(string[] paths, Action<Template?, StateSet?> loaded)
    {
        var assets = GameInterface.sceneAssetMgr!;
        var known = Array.FindAll(paths, assets.hasResource);
        if (known.Length > 0)
            assets.getResourcesInterface(known, found => loaded(found.OfType<Template>().FirstOrDefault(), found.OfType<StateSet>().FirstOrDefault()));
        else GameStart.Instance.DelayCall(0, () => loaded(null, null));
    }

    /// <summary>Returns the nodes of a model, which are still inactive. A missing or broken model is replaced with a box.</summary>
    public static Node Create(Template? template, string path)
    {
        var made = template?.Create(active: false);
        if (made is not null && made.GetAll<MeshView>(includeInactive: true).Count > 0) return made;
        made?.Destroy();
        return CreateBox(path);
    }

    /// <summary>Creates a box in place of a missing model, with the nodes to which other objects are attached.</summary>
    static Node CreateBox(string path)
    {
        Log.ErrorOnce($"There is no model {path}; a plain box is used instead");
        var box = new Node("missing", active: false);
        box.Add(new BoxCollider { Center = boxSize with { X = 0, Z = 0 } / 2, Size = boxSize });
        var body = new Node("body", box) { LocalPosition = boxSize with { X = 0, Z = 0 } / 2, LocalScale = boxSize };
        body.Add(new MeshView { Mesh = Prop.Mesh("crate", []), Material = new Material(CreatureDefine.SHADER_CHARACTER_COMMON_NAME2) });
        var bones = new Node(CreatureDefine.BONE_ROOT_NAME, box) { LocalPosition = boxSize with { X = 0, Z = 0 } / 2 };
        _ = new Node(CreatureDefine.DMG_POS_NAME, bones);
        _ = new Node(CreatureDefine.HEAD_POS_NAME, box) { LocalPosition = boxSize with { X = 0, Z = 0 } };
        return box;
    }
}
