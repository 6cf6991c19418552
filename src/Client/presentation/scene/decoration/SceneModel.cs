namespace Client;

/// <summary>Loads the models of a map. Each model is attached to a child node that has a <see cref="ModelLoad"/>.</summary>
public sealed class SceneModel : WoxComponent
{
    /// <summary>Marks a node to which a model of the map is attached.</summary>
    public sealed class ModelLoad : Component
    {
        /// <summary>The path of a template, or the ID of a model if <see cref="useModelProto"/> is set.</summary>
        [Authored] public string templatePath = "";
        [Authored] public bool useModelProto;

        internal Node? CreatedNode { get; set; }
        internal bool IsSettled { get; set; }
    }

    List<ModelLoad> modelRoots = [];

    /// <summary>Whether every model has loaded or failed to load.</summary>
    public bool isLoadFin => modelRoots.TrueForAll(static load => load.IsSettled);

    protected override void onCreated()
    {
        modelRoots = Node.GetAll<ModelLoad>(includeInactive: true);
        foreach (var load in modelRoots)
        {
            if (load.useModelProto) LoadModel(load);
            else LoadTemplate(load);
        }
    }

    protected override void onDestroyed()
    {
        foreach (var load in modelRoots)
        {
            // Skips models that are still loading, since they are released when they arrive.
            if (load.CreatedNode is null) continue;
            if (load.useModelProto) GameInterface.modelMgr!.releaseForSceneModel(load.CreatedNode);
            else GameInterface.sceneAssetMgr!.release(load.templatePath);
        }
    }

    void LoadModel(ModelLoad load)
    {
        if (!int.TryParse(load.templatePath, out var id))
        {
            Miss(load);
            return;
        }
        GameInterface.modelMgr!.createForSceneModel(id, made =>
        {
            if (IsDestroyed) GameInterface.modelMgr.releaseForSceneModel(made);
            else AttachModel(load, made);
        }, load.Node.LocalScale.X, true);
    }

    void LoadTemplate(ModelLoad load)
    {
        var assets = GameInterface.sceneAssetMgr!;
        if (!assets.hasResource(load.templatePath))
        {
            Miss(load);
            return;
        }
        assets.getResourceInterface(load.templatePath, loaded =>
        {
            if (IsDestroyed || loaded is not Template template)
            {
                assets.release(loaded);
                load.IsSettled = true;
                return;
            }
            var made = template.Create();
            made.Name = FileUtils.getFileName(FileUtils.getFilePathWithoutExtention(load.templatePath));
            AttachModel(load, made);
        });
    }

    static void Miss(ModelLoad load)
    {
        load.IsSettled = true;
        Log.Error($"{load.Node.Path} has no model \"{load.templatePath}\"");
    }

    void AttachModel(ModelLoad load, Node made)
    {
        // Resets the node's scale, because the model already includes it. Otherwise, the scale would apply twice.
        if (load.useModelProto) load.Node.LocalScale = Vector3.One;
        made.PutInto(load.Node);
        (load.CreatedNode, load.IsSettled) = (made, true);
    }
}
