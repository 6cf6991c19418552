namespace Client;

/// <summary>Lets hair and cloth swing behind their bone.</summary>
public sealed class WoxDynamicBone : WoxComponent;
