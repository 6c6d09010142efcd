/*
 * Declares the functions that register the scene and fill its tutorial.
 */
#pragma once

class SceneObject;

namespace Watermelon {

void RegisterScene();
void BuildTutorial(SceneObject& tutorial);

}  // namespace Watermelon
