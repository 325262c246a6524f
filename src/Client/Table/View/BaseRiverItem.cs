namespace Lumora.Client.Table;

/// <summary>A discarded tile in its river, on either table.</summary>
public abstract class BaseRiverItem(Bean_Card_RiverCardInfo info)
{
    public abstract SceneObject Object { get; }
    public Bean_Card_RiverCardInfo CardInfo { get; private set; } = info;

    /// <summary>Counts the table's discards.</summary>
    public int Number { get; set; }

    /// <summary>The tile has left the river and may have been reused.</summary>
    public bool IsGone { get; private set; }

    public void SetCardInfo(Bean_Card_RiverCardInfo info)
    {
        CardInfo = info;
        Refresh();
    }

    public void Leave()
    {
        IsGone = true;
        Release();
    }

    /// <summary>Highlights it as being of the kind that the player has raised.</summary>
    public abstract void SetSelect(bool value);

    public abstract void Refresh();

    protected abstract void Release();
}
