/*
 * Exposes a unit's skills as records; CharactersTemplate fills them in Join.
 */
namespace ClientDataContainer.Interfaces;

public interface IUnitSkills
{
    List<SkillsTemplate> Skills { get; set; }
}
