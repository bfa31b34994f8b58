# What the build makes from content/: each rule adds its outputs to the target `content`.
add_custom_target(content ALL)
