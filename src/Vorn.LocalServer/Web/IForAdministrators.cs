namespace Vorn.LocalServer.Web;

/// <summary>Marks handlers of grants for testing. Only accounts above the normal level reach them, whatever a client shows.</summary>
internal interface IForAdministrators;
