namespace Client;

/// <summary>A fighter as he stands in a scene.</summary>
public class GOBaseCreature(BaseData data, BaseModel.ModelType type) : GOBase(data, type);
