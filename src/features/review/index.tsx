export { ReviewDataScreen } from './review-screen';
