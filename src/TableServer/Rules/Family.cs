/*
 * Decides how Overlay reads self-draw options and how Dealer passes the deal.
 */
namespace Lumora.TableServer.Rules;

public enum Family
{
    Guangdong,
    Blood,
    Crazy,
}
