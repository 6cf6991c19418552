namespace Client;

/// <summary>A creature in a crowd that is drawn on its own, and not grouped with others that look the same.</summary>
public class AnimMapSampleCreature(int modelId) : AnimMapBaseCreature<AnimMapSampleCreatureActionController>(modelId);
