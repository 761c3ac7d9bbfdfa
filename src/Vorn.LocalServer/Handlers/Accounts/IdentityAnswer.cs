namespace Vorn.LocalServer.Handlers.Accounts;

/// <summary>With the numbers that the look-ups of all services answer with.</summary>
internal enum IdentityAnswer { NoAccount = -1, Refused = 0, Opened = 1 }
