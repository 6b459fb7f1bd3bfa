/// <summary>Marks the object that receives the platform's answers, so that other code can add components to it.</summary>
public sealed class PluginToolCallBack : SingletonComponent<PluginToolCallBack>;
