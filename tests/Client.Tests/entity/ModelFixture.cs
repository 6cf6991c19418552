using Engine;
using Pictures;
using Renderer;
using ModelType = Client.BaseModel.ModelType;

namespace Client.Tests.Entity;

public abstract class ModelFixture : GameFixture
{
    protected const int Rowan = 50101;

    protected ModelFixture()
    {
        LoadGameTables();
        ModelCacheManager.Instance.start();
    }

    protected static BaseModel New(int modelId = Rowan, ModelType type = ModelType.BATTLE) =>
        ModelCacheManager.Instance.loadFromCacheOrCreate(modelId, float.NaN, type, 0, 0);

    protected BaseModel Load(int modelId = Rowan, ModelType type = ModelType.BATTLE)
    {
        var model = New(modelId, type);
        var isLoaded = false;
        model.asyncCreateModel(() => isLoaded = true);
        for (var frame = 0; frame < 5 && !isLoaded; frame++) World.Step();
        Assert.True(isLoaded, $"model {modelId} did not load: {string.Join("\n", Errors)}");
        return model;
    }

    /// <summary>
    /// Opens a window and runs one frame. This makes the test's world the current one on the drawing thread, so that nodes created there belong to
    /// it.
    /// </summary>
    protected Window Open()
    {
        var window = PictureTest.Open(World);
        window.Run(1);
        return window;
    }

    public override void Dispose()
    {
        ModelCacheManager.Instance.setCachedNum(ModelCacheManager.MAX_SINGLE_CACHED_NUM);
        ModelCacheManager.Instance.clearAll();
        base.Dispose();
    }
}
