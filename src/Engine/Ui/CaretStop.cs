/*
 * Immutable value: two stops are equal when all three members match.
 */
namespace Lumora.Engine.Ui;

readonly record struct CaretStop(int At, float X, int Line);
