namespace Lumora.Client.Table;

/// <summary>An open tile of the left seat on the flat table. All places of its row look alike.</summary>
public class LeftOpenCard : BaseOpenCard;
