export { B2cThemeComponent } from './theme.component';
