/*
 * Pairs a setting's text with its template line, compared by value.
 */
namespace Lumora.Engine;

readonly record struct TemplateSetting(string Value, TemplateLine At);
