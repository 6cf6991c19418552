namespace Client;

/// <summary>One that stands for itself.</summary>
public class AnimMapSampleCreature(int modelId) : AnimMapBaseCreature<AnimMapSampleCreatureActionController>(modelId);
