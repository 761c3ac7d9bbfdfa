namespace Vorn.Client.Tests;

/// <summary>All in which the game speaks.</summary>
public sealed class Languages() : TheoryData<string>("English", "Korean", "Japanese", "ChineseSimplified", "ChineseTraditional");
