using Quorvex;
using Quorvex.Game;

[assembly: TemplateClasses("Quorvex.Game")]
[assembly: TemplateAlias("textid", typeof(UILocalizationText), "m_StringID")]
