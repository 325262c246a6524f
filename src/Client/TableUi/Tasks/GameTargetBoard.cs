namespace Lumora.Client.TableUi;

/// <summary>What a level asks for. Not built yet.</summary>
public class GameTargetBoard : BaseBehaviour
{
    public virtual void UpdateContent(object? condition) { }
}
