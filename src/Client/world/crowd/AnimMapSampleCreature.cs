namespace Client;

/// <summary>A creature in a crowd that <see cref="AnimationInstancingManager"/> does not group with others that look the same.</summary>
public class AnimMapSampleCreature(int modelId) : AnimMapBaseCreature<AnimMapSampleCreatureActionController>(modelId);
