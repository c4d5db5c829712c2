/*
 * Lists pairs of shaders for each effect, which GameObjectMaterialSwitchMgr flattens into one
 * lookup by effect and source shader.
 */
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Which variant a shader has for each effect on bodies.</summary>
public sealed class MaterialEffectsShaderMapHolder
{
    public const string INSTANCE_PATH = "MaterialEffectsShaderMapHolder";

    public List<ShaderPairMapForEffectType> ElementsList = [];

    public sealed class ShaderPairMapForEffectType
    {
        public GameObjectMaterialSwitchMgr.EFFECT_TYPE_ENUM EffectType;
        /// <summary>
        /// A source shader may occur once per effect; a duplicate makes ToDictionary throw.
        /// </summary>
        public List<ShaderPair> ShaderPairsArray = [];
    }

    public sealed class ShaderPair
    {
        public Shader SourceShader = null!;
        public Shader VariantShader = null!;
    }
}
