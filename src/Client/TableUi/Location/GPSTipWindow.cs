namespace Lumora.Client.TableUi;

/// <summary>Explains the location map. The text is in its template.</summary>
public sealed class GPSTipWindow : BaseWindow;
