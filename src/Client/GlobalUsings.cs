global using System.Text.Json.Nodes;
global using Lumora.Client.Economy;
global using Lumora.Client.Framework;
global using Lumora.Client.Helpers;
global using static Lumora.Client.Helpers.MeaningColours;
global using Lumora.Client.Lobby;
global using Lumora.Client.Login;
global using Lumora.Client.Net;
global using Lumora.Client.Platform;
global using Lumora.Client.Table;
global using Lumora.Client.TableUi;
global using Lumora.Engine;
global using Lumora.Engine.Ui;
global using Protocol;
global using JsonValueKind = System.Text.Json.JsonValueKind;
// The game has its own Log class, built on the engine's.
global using Log = Lumora.Client.Framework.Log;
// The protocol has one of the same name, which nothing uses.
global using ServerType = Lumora.Client.Net.ServerType;
