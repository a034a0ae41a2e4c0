using Quorvex;

[assembly: TemplateClasses("Quorvex.Game")]
