namespace Lumora.Client.TableUi;

/// <summary>Explains round cards. The text is in its template.</summary>
public sealed class GPSBuyTipWindow : BaseWindow;
