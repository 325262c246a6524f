namespace Lumora.Client.Table;

/// <summary>A meld of the left seat on the flat table.</summary>
public class LeftFuuroItem : BaseFuuroItem;
