namespace Vantorel;

/// <summary>A player as the store keeps them.</summary>
/// <param name="Key">The digest of the secret identifier that opens the account.</param>
/// <param name="World">The world as JSON text.</param>
/// <param name="Commands">What a <see cref="CommandLog"/> knows.</param>
/// <param name="Seen">When the player was last here, in server seconds.</param>
/// <param name="Fame">This and what follows is for lists: it stands in the world too.</param>
sealed record AccountRecord(int Id, string Key, string Name, string World, string Commands, int Seen, int Fame, int Level, int Arena);
