namespace Client;

/// <summary>A creature in a crowd that is rendered separately.</summary>
public class AnimMapSampleCreature(int modelId) : AnimMapBaseCreature<AnimMapSampleCreatureActionController>(modelId);
