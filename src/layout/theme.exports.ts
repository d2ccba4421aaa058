/** The whole frame of the regular mode, for a page of it that lies outside its area. */
export { ThemeComponent } from './theme.component';
