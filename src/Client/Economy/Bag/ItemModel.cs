namespace Lumora.Client.Economy;

/// <summary>Not built yet.</summary>
public sealed class ItemModel : BaseModel;
