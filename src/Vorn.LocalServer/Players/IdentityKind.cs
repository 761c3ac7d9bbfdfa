namespace Vorn.LocalServer.Players;

/// <summary>The services that can vouch for a player. The names are stored.</summary>
internal enum IdentityKind { Google, Facebook, Apple }
