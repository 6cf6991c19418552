namespace Client;

/// <summary>A creature that is drawn separately.</summary>
public class AnimMapSampleCreature(int modelId) : AnimMapBaseCreature<AnimMapSampleCreatureActionController>(modelId);
