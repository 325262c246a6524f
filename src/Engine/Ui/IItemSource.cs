namespace Lumora.Engine.Ui;

/// <summary>Supplies cells to a list and takes unused ones back.</summary>
public interface IItemSource
{
    SceneObject GetObject(int index);
    void ReturnObject(Transform cell);
}
