export { NewRatingComponent } from './new-rating.component';
