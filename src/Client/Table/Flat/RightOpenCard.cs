namespace Lumora.Client.Table;

/// <summary>An open tile of the right seat on the flat table. All places of its row look alike.</summary>
public class RightOpenCard : BaseOpenCard;
