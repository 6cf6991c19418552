using Engine;

namespace Client.Tests.Places;

/// <summary>Tests that nothing flashes white repeatedly, since this can trigger epileptic seizures.</summary>
public sealed class FlashTests : PlaceFixture
{
    /// <summary>Brighter flashes would turn whole meadows white.</summary>
    const float MaxBrightness = 1.2f;
    const int FramesPerSecond = 30, MaxChanges = 6;

    [Theory]
    [MemberData(nameof(MapPictures.Maps), MemberType = typeof(MapPictures))]
    public void No_map_flashes_white(int sceneId)
    {
        GamePerformance.Instance.setLevel(GamePerformance.HIGH_LEVEL, false);
        Go(sceneId);
        var (last, changes) = (LightGain, new List<int>());
        for (var frame = 0; frame < 25 * FramesPerSecond; frame++)
        {
            World.Step();
            Assert.InRange(LightGain, 0, MaxBrightness);
            if (LightGain == last) continue;
            last = LightGain;
            changes.Add(frame);
            Assert.InRange(changes.Count(change => change > frame - FramesPerSecond), 0, MaxChanges);
        }
    }

    float LightGain => World.Service<RenderScene>().DefaultAtmosphere.KeyGain;

    /// <summary>Tests lightning in every atmosphere. The gain is higher than any map should use.</summary>
    [Fact]
    public void Lightning_is_not_white_in_any_atmosphere()
    {
        var scene = World.Service<RenderScene>();
        var storm = new Node("storm", world: World).Add(new MapFlash { Gain = 3 });
        foreach (var mood in ArtRecipes.Read("light.json").GetProperty("moods").EnumerateObject())
        {
            scene.DefaultAtmosphere = Atmospheres.Get(mood.Name);
            storm.setIsFlash(true);
            Assert.InRange(LightGain, 0, Math.Max(MaxBrightness, Atmospheres.Get(mood.Name).KeyGain));
            storm.setIsFlash(false);
        }
    }

    /// <summary>Looping effects must not have a flash layer, since it would light up the surroundings again and again.</summary>
    [Fact]
    public void Looping_effects_do_not_flash()
    {
        foreach (var effect in ArtRecipes.Read("effects.json").GetProperty("effects").EnumerateObject().Where(static effect => effect.Value.TryGetProperty("loop", out _)))
            Assert.DoesNotContain(effect.Value.GetProperty("layers").EnumerateArray(), static layer => layer.GetProperty("layer").GetString() == "flash");
    }

    /// <summary>
    /// The hits of a skill follow one another too quickly to light up the surroundings each time, and so do the heroes' hits in a breakthrough. Only
    /// the last hit of a skill may do so.
    /// </summary>
    [Fact]
    public void Quick_hits_do_not_flash()
    {
        var ofSkills = active_skill_proto.Instance._table.SelectMany(static skill => skill.frameid_list.SkipLast(1).Select(hit => active_skill_frame_proto.Instance.Find($"{skill.id}_{hit}")!.hit_fx));
        var ofBreakthroughs = hit_show_proto.Instance._table.Select(static hit => hit.hit_fx);
        foreach (var effect in ofSkills.Concat(ofBreakthroughs).Distinct().Select(effect_display_proto.Instance.Find).OfType<effect_display_protoItem>())
            Assert.DoesNotContain(EffectRecipes.KindsIn(effect.model_res).SelectMany(static kind => EffectRecipes.Kind(kind).Layers), static layer => layer.Layer == LayerKind.Flash);
    }
}
