/** The one way of consumers into the portal, and the steps that show it. */
export { PinRoadComponent } from './road/pin-road.component';
export { type Account, type Moment, PinRoad } from './road/pin-road';
export { refusalOf, standingOf, unproven } from './road/standing';
