export { type ZizuPictureName, ZizuPose } from './parts/ZizuPose';
