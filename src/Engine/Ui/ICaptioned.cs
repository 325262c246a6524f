namespace Lumora.Engine.Ui;

/// <summary>A component that receives the text between its element's tags in a template.</summary>
public interface ICaptioned
{
    string Caption { get; set; }
}
