namespace Lumora.Engine.Ui;

/// <summary>Fills a cell with the item at an index.</summary>
public interface IDataSource
{
    void ProvideData(Transform cell, int index);
}
