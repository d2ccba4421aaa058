import { Injectable } from '@angular/core';
import type { CanActivate, CanActivateChild } from '@angular/router';

/** Stand-in until sign-in lands: nobody is signed in yet. */
@Injectable({ providedIn: 'root' })
export class AuthGuard implements CanActivate, CanActivateChild {
  canActivate(): boolean {
    return true;
  }

  canActivateChild(): boolean {
    return true;
  }
}
