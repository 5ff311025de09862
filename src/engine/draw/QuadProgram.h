#pragma once
#include <GLES3/gl3.h>

#include "engine/draw/Quads.h"

namespace engine {

/// The one shader for all quads; the special looks are modes of it. Only while there may be GL calls.
class QuadProgram {
public:
    /// The one of the context. Both live until the program ends.
    static QuadProgram& Get();

    /// The matrix leads from the space of the quads to the clip space of what is drawn into.
    void Draw(const Quads& quads, const Matrix& toClip);

private:
    QuadProgram();
    void ReadCorners(const Quads& quads);
    void GrowIndexes(size_t quadCount);
    void UseStyles(const std::vector<std::shared_ptr<const Material>>& materials);

    GLuint program_ = 0, corners_ = 0, indexes_ = 0, styles_ = 0;
    GLint toClip_ = -1;
    size_t indexedQuads_ = 0;
    std::vector<Quads::Style> usedStyles_;
};

} // namespace engine
