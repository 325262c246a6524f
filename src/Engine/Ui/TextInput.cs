using Lumora.Engine.Platform;
namespace Lumora.Engine.Ui;
/// <summary>A field to write in.</summary>
public class TextInput : Responder, ICaptioned
{
    public string Value { get; set; } = "";
    string ICaptioned.Caption { get => Value; set => Value = value; }
    public void EndEditing() { }
    internal void TakeKeys(IInput input) { }
}
