export { GiveRatingComponent } from './give-rating.component';
export { NewRatingComponent } from './new-rating.component';
