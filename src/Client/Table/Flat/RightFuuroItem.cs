namespace Lumora.Client.Table;

/// <summary>A meld of the right seat on the flat table.</summary>
public class RightFuuroItem : BaseFuuroItem;
