namespace Client;

/// <summary>The expedition from site to site.</summary>
public sealed partial class ExpeditionManager : BaseManager<ExpeditionManager>;
