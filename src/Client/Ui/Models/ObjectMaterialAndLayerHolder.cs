using Vantorel.Engine;

namespace Vantorel;

/// <summary>What an object wore and on which layer it stood, for whoever changes both to take its picture.</summary>
public sealed record ObjectMaterialAndLayerHolder(SceneObject m_gameObject, Material? m_sourceMaterial, int m_sourceLayer);
