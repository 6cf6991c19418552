namespace Client;

/// <summary>A small creature that <see cref="AnimationInstancingManager"/> does not add to its groups of identical creatures.</summary>
public class AnimMapSampleCreature(int modelId) : AnimMapBaseCreature<AnimMapSampleCreatureActionController>(modelId);
