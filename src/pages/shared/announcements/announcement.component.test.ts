import { TestBed } from '@angular/core/testing';
import { signIn } from '@/core/testing';
import { Device } from '@/device/device';
import { WebDevice } from '@/device/web-device';
import { AnnouncementComponent } from './announcement.component';

const settled = () => new Promise((resolve) => setTimeout(resolve, 20));

describe('announcements', () => {
  it('stay until the server has marked them read, and open web pages alone', async () => {
    const news = { Ref_User_Announcements_Id: 3, Message: 'Closed on Sunday', ButtonLabel: 'More' };
    const opened: string[] = [];
    const answers: Record<string, unknown> = {
      GetUserAnnouncements: { objAnnouncementList: [news] },
      UpdateUserAnnouncementsReadStatus: { Status: 0 },
    };
    const device = new WebDevice();
    device.windows.openOutside = (address) => opened.push(address);
    const { asked } = signIn({ answers, providers: [{ provide: Device, useValue: device }] });
    const list = TestBed.createComponent(AnnouncementComponent).componentInstance;
    await settled();
    const shown = list.AnnouncementList()[0]!;
    await list.OpenACloseClick(shown);
    expect(asked('GetUserAnnouncements')).toHaveLength(1);
    expect(asked('ReadStatus')[0]?.body).toMatchObject({
      objAnnouncement: { UserCode: 'jdoe', Ref_User_Announcements_Id: 3 },
    });
    answers['UpdateUserAnnouncementsReadStatus'] = { Status: 1 };
    answers['GetUserAnnouncements'] = { objAnnouncementList: null };
    await list.OpenACloseClick(shown);
    expect(list.AnnouncementList()).toEqual([]);

    for (const Attachment of [
      'javascript:alert(1)',
      'navigateLink/payroll',
      'https://a.example/',
    ]) {
      list.OpenALinkClick({ ...shown, Attachment });
    }
    expect(opened).toEqual(['https://a.example/']);
  });
});
