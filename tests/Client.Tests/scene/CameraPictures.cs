using Engine;

namespace Client.Tests.Places;

public sealed class CameraPictures : PlaceFixture
{
    Node Stand(string side, int position, int modelId)
    {
        var model = ModelCacheManager.Instance.loadFromCacheOrCreate(modelId, float.NaN, BaseModel.ModelType.BATTLE, 0, 0);
        model.asyncCreateModel(() => { });
        for (var frame = 0; frame < 5 && model.IsLoadingModel; frame++) World.Step();
        var spot = Scenes.m_root!.FindDescendant(side)!.Child($"{position}");
        model.p_ModelNode!.SetParent(null);
        (model.p_ModelNode.Position, model.p_ModelNode.Rotation) = (spot.Position, spot.Rotation);
        return model.p_ModelNode;
    }

    [Theory]
    [InlineData("skill-front", 1, 12)]
    [InlineData("skill-field", 2, 12)]
    [InlineData("skill-target", 3, 16)]
    [InlineData("skill-round", 4, 24)]
    [InlineData("black", 0, 6)]
    [InlineData("black-special", -1, 6)]
    [InlineData("kill", -2, 6)]
    public void Screenshot_of_camera_views(string name, int move, int frames) => Draw($"camera-{name}", () =>
    {
        Cameras.start();
        Go(Arena);
        var heroes = new[] { 50101, 40201, 50201, 40101 }.Select((id, i) => Stand("left", i + 1, id)).ToArray();
        var monsters = new[] { 101, 104, 105, 107 }.Select((id, i) => Stand("right", i + 1, id)).ToArray();
        Cameras.startEffects(0);
        switch (move)
        {
            case > 0: Cameras.setMoveBySkill([move], heroes[0], monsters[0], null); break;
            case 0: Cameras.ShowBlackScreen(); break;
            case -1: Cameras.BlackScreen((int)CameraBlackEffect.BlackType.SPECIAL, 5000, 0, null); break;
            default: Cameras.ShowKillSkillCamera(); break;
        }
        if (move is 0 or -1) UtilsGame.SetObjectLayer(Layer.Black_Character, heroes[0]);
        World.Run(frames);
    });
}
